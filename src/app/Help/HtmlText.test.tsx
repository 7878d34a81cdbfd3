/*
 * Renders small pieces of HTML and checks the resulting texts and the links that open.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { HtmlText } from './HtmlText';

it('renders the texts of a page, but no scripts or styles', () => {
  render(
    <HtmlText
      html={`<script>steal()</script><style>p{}</style><h2>标题</h2>
        <p>\n 第一 <b>重点</b>&ldquo;引用&rdquo;</p><p><br></p><ol><li>甲<li>乙</ol>尾部<img src="x" onerror="steal()">`}
    />,
  );
  const texts = JSON.stringify(screen.toJSON());
  expect(texts).not.toMatch(/steal|p\{\}/);
  expect(screen.getByText('第一 重点“引用”')).toBeTruthy();
  // Neither item has a closing tag, so the parser must end the first where the second begins. The
  // count of six also proves that the markers are there.
  expect(screen.getAllByText(/^(标题|1\.|甲|2\.|乙|尾部)$/)).toHaveLength(6);
});

it('opens only links to web pages', () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  render(<HtmlText html={'<a href="https://example.com/a">网页</a><a href="javascript:steal()">脚本</a>'} />);
  fireEvent.press(screen.getByText('网页'));
  fireEvent.press(screen.getByText('脚本'));
  // Both texts are pressed, but one call is expected.
  expect(open.mock.calls).toEqual([['https://example.com/a']]);
});
