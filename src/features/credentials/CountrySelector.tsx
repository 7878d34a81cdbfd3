/*
 * Shows a drawer with a search box above a list of countries. The search text lives in the outer
 * component, because the box sits in the drawer's header while the list that it filters is in the
 * body. Choosing a country reports it and then closes the drawer by the same path as the drawer's
 * own close action.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { AlphabetSectionList } from '@/components/AlphabetSectionList';
import { CustomRightDrawer } from '@/components/CustomRightDrawer';
import { Empty } from '@/components/Empty';
import { SearchInput } from '@/components/SearchInput';
import { countryList } from '@/services/credentials/phoneNumber';
import { useGlobalStore } from '@/stores/global';

/**
 * Taken from the list itself, so the type follows its entries.
 */
type Country = (typeof countryList)[number];

interface CountrySelectorProps {
  onSelect: (country: Country) => void;
  onClose: () => void;
  visible: boolean;
}

/**
 * Chooses a country or region with its dialling code, on a page of its own. Unused, and stays: `PhoneInput` has its own
 * choice.
 */
export function CountrySelector({ visible, onClose, onSelect }: CountrySelectorProps) {
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const [search, setSearch] = useState('');
  // The search text outlives a drawer that is merely hidden. Without the reset, the next opening
  // would still filter by the old text.
  const close = () => {
    setSearch('');
    onClose();
  };
  return (
    <CustomRightDrawer
      visible={visible}
      title="所在地"
      onClose={close}
      searchContent={
        <View style={[styles.search, { backgroundColor }]}>
          <SearchInput placeholder="国家/区号" onSearch={setSearch} />
        </View>
      }
    >
      <Countries
        search={search}
        onSelect={(country) => {
          onSelect(country);
          close();
        }}
      />
    </CustomRightDrawer>
  );
}

function Countries({ search, onSelect }: { search: string; onSelect: (country: Country) => void }) {
  const color = useGlobalStore((state) => state.colors.text);
  // Matches any part of the label, with outer spaces ignored. An empty search keeps the whole
  // list, since every string contains the empty one.
  const found = countryList.filter(({ label }) => label.includes(search.trim()));
  if (found.length === 0) return <Empty description="未找到相关国家或地区" />;
  return (
    <AlphabetSectionList
      sections={[{ title: 'Z', data: found }]} // by the sound of 中国
      itemContent={({ label }) => <Text style={{ color }}>{label}</Text>}
      onItemPress={onSelect}
      showAnchors={false}
    />
  );
}

const styles = StyleSheet.create({ search: { paddingHorizontal: 16, paddingVertical: 8 } });
