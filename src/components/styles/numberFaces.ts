import { Barlow_300Light } from '@expo-google-fonts/barlow/300Light';
import { Barlow_400Regular } from '@expo-google-fonts/barlow/400Regular';
import { Barlow_500Medium } from '@expo-google-fonts/barlow/500Medium';
import { Barlow_700Bold } from '@expo-google-fonts/barlow/700Bold';
import { BarlowCondensed_300Light } from '@expo-google-fonts/barlow-condensed/300Light';
import { BarlowCondensed_400Regular } from '@expo-google-fonts/barlow-condensed/400Regular';
import { BarlowCondensed_500Medium } from '@expo-google-fonts/barlow-condensed/500Medium';
import { BarlowCondensed_700Bold } from '@expo-google-fonts/barlow-condensed/700Bold';

/** The font files of the number fonts, by the family names that styles use. */
export const numberFaces = {
  DinLight: Barlow_300Light,
  DinRegular: Barlow_400Regular,
  DinMedium: Barlow_500Medium,
  DinBold: Barlow_700Bold,
  DinConLight: BarlowCondensed_300Light,
  DinConRegular: BarlowCondensed_400Regular,
  DinConMedium: BarlowCondensed_500Medium,
  DinConBold: BarlowCondensed_700Bold,
};
