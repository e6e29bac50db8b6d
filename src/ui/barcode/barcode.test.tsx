import { act, render, renderHook, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { QrCode } from '@/platform/drawing';
import { stage } from '@/platform/stage';
import { StyleSheet } from '@/platform/ui';
import { readCode } from '../../../e2e/readCode';
import { Barcode, useFullBrightness } from '.';
import { calculateWidth } from './Barcode';

type RenderedNode = { type: string; props: Record<string, unknown>; children: (RenderedNode | string)[] | null };
const getAllNodes = (node: RenderedNode): RenderedNode[] => [
  node,
  ...(node.children ?? []).flatMap((child) => getAllNodes(child as RenderedNode)),
];

/**
 * Decodes the rendered barcode or QR code as a scanner does. The picture has no white space except the component's own
 * margin, so the test fails if that margin is too small.
 */
async function scanBarcode(code: ReactElement, kind: 'bars' | 'fields') {
  await render(code);
  const nodes = getAllNodes(screen.toJSON() as unknown as RenderedNode);
  const frame = nodes.find(({ props }) => 'vbWidth' in props)?.props as Record<string, number>;
  const path = String(nodes.find(({ props }) => typeof props.d === 'string')?.props.d);
  const { paddingHorizontal = 0 } = StyleSheet.flatten(nodes[0]?.props.style as { paddingHorizontal?: number }) ?? {};
  const { minX = 0, minY = 0, vbWidth = 0, vbHeight = 0, width } = frame;
  const margin = (paddingHorizontal / Number(width)) * vbWidth;

  const scale = 3;
  const [across, down] = [Math.round((vbWidth + 2 * margin) * scale), Math.max(vbHeight, 20) * scale];
  const brightness = new Array<number>(across * down).fill(255);
  for (const [, x, y, length] of path.matchAll(/M(\d+) (\d+)h(\d+)/g)) {
    const left = Math.round((Number(x) - minX + margin) * scale);
    const [top, bottom] = vbHeight === 1 ? [0, down] : [(Number(y) - minY) * scale, (Number(y) - minY + 1) * scale];
    for (let row = top; row < bottom; row += 1)
      brightness.fill(0, row * across + left, row * across + left + Number(length) * scale);
  }
  return readCode({ width: across, height: down, brightness }, kind);
}

test.each(['902', '4711', '1234567', 'POS-0412-000731', 'vell-2027/A', '2027-SCO-00017-3'])(
  'a scanner reads %s',
  async (value) => {
    expect(await scanBarcode(<Barcode value={value} height={48} />, 'bars')).toBe(value);
    expect(await scanBarcode(<QrCode value={value} size={300} />, 'fields')).toBe(value);
  },
);

test('bars are thick enough for scanners, and the barcode fits into the available width', async () => {
  const lengthOf = async (code: ReactElement) => {
    await render(code);
    return Number(
      getAllNodes(screen.toJSON() as unknown as RenderedNode).find(({ props }) => 'vbWidth' in props)?.props.width,
    );
  };
  const short = await lengthOf(<Barcode value="12345678" height={48} />);
  expect(short).toBeCloseTo(184);
  expect(await lengthOf(<Barcode value="POS-0412-000731" height={48} />)).toBeGreaterThan(short);
  expect(await lengthOf(<Barcode value="POS-0412-000731" height={48} moduleWidth={6} maxWidth={300} />)).toBeLessThan(
    300,
  );
  expect(calculateWidth('')).toBeCloseTo(184 / 35);
  await render(<Barcode value="" height={48} />);
  expect(screen.toJSON()).toBeNull();
});

test('the screen is bright only while a code is shown, even if the phone reports the previous brightness late', async () => {
  const levels = () => stage.calls('brightness', 'set').map(({ args }) => args[0]);
  let answer = (_level: number) => {};
  stage.scriptAnswer('brightness', 'get', () => new Promise<number>((resolve) => (answer = resolve)));
  const first = await renderHook(() => useFullBrightness('Test'));
  await act(async () => answer(0.4));
  expect(levels()).toEqual([1]);
  for (const status of ['background', 'active']) await act(async () => stage.emit('device', 'appState', status));
  expect(levels()).toEqual([1, 0.4, 1]);
  await first.unmount();
  expect(levels()).toEqual([1, 0.4, 1, 0.4]);

  const second = await renderHook(() => useFullBrightness('Test'));
  await second.unmount();
  await act(async () => answer(0.3));
  expect(levels().slice(4)).toEqual([1, 0.3]);
});
