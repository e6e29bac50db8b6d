const numbers = (size: 1 | 2 | 4, ...values: number[]): Buffer => {
  const bytes = Buffer.alloc(values.length * size);
  for (const [i, value] of values.entries()) bytes.writeUIntBE(value, i * size, size);
  return bytes;
};

const box = (name: string, ...content: Buffer[]): Buffer => {
  const body = Buffer.concat(content);
  return Buffer.concat([numbers(4, body.length + 8), Buffer.from(name, 'latin1'), body]);
};

/** Some boxes of an MP4 file begin with a version and flags. */
const versionedBox = (name: string, flags: number, ...content: Buffer[]): Buffer =>
  box(name, numbers(4, flags), ...content);

const identityMatrix = numbers(4, 0x10000, 0, 0, 0, 0x10000, 0, 0, 0, 0x40000000);

const withLength = (unit: Buffer): Buffer => Buffer.concat([numbers(4, unit.length), unit]);

export type Film = {
  width: number;
  height: number;
  perSecond: number;
  sequence: Buffer;
  picture: Buffer;
  frames: Buffer[];
};

/**
 * Returns an MP4 file with the given H.264 frames. Only the first frame is complete, all others depend on it. The index
 * comes before the frames, so the film can start before it is fully loaded.
 */
export function writeMp4({ width, height, perSecond, sequence, picture, frames }: Film): Buffer {
  const samples = frames.map(withLength);
  const duration = frames.length;
  const set = (unit: Buffer) => Buffer.concat([numbers(1, 1), numbers(2, unit.length), unit]);
  const avcC = box(
    'avcC',
    Buffer.of(1, sequence[1] ?? 0, sequence[2] ?? 0, sequence[3] ?? 0, 0xff, 0xe1),
    set(sequence).subarray(1),
    set(picture),
  );
  const avc1 = box(
    'avc1',
    numbers(2, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, width, height, 0x48, 0, 0x48, 0, 0, 0, 1),
    Buffer.alloc(32),
    numbers(2, 0x18, 0xffff),
    avcC,
  );
  const moov = (start: number): Buffer => {
    const table = box(
      'stbl',
      versionedBox('stsd', 0, numbers(4, 1), avc1),
      versionedBox('stts', 0, numbers(4, 1, frames.length, 1)),
      versionedBox('stss', 0, numbers(4, 1, 1)),
      versionedBox('stsc', 0, numbers(4, 1, 1, frames.length, 1)),
      versionedBox('stsz', 0, numbers(4, 0, frames.length, ...samples.map(({ length }) => length))),
      versionedBox('stco', 0, numbers(4, 1, start)),
    );
    const where = box('dinf', versionedBox('dref', 0, numbers(4, 1), versionedBox('url ', 1)));
    const media = box(
      'mdia',
      versionedBox('mdhd', 0, numbers(4, 0, 0, perSecond, duration), numbers(2, 0x55c4, 0)),
      versionedBox('hdlr', 0, numbers(4, 0), Buffer.from('vide'), Buffer.alloc(13)),
      box('minf', versionedBox('vmhd', 1, Buffer.alloc(8)), where, table),
    );
    const head = versionedBox(
      'tkhd',
      3,
      numbers(4, 0, 0, 1, 0, duration, 0, 0, 0, 0),
      identityMatrix,
      numbers(4, width << 16, height << 16),
    );
    return box(
      'moov',
      versionedBox(
        'mvhd',
        0,
        numbers(4, 0, 0, perSecond, duration, 0x10000, 0x1000000, 0, 0),
        identityMatrix,
        Buffer.alloc(24),
        numbers(4, 2),
      ),
      box('trak', head, media),
    );
  };
  const kind = box('ftyp', Buffer.from('isom'), numbers(4, 512), Buffer.from('isomavc1mp41'));
  const start = kind.length + moov(0).length + 8;
  return Buffer.concat([kind, moov(start), box('mdat', ...samples)]);
}
