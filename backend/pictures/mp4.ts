/**
 * Packs finished H.264 units into the nested boxes of an MP4 file. Small helpers build the byte
 * buffers from the inside out, since a box can state its size only when its content is known.
 * `writeMp4` describes the film in `moov` and puts the frames behind it in `mdat`.
 */
const writeIntegers = (size: 1 | 2 | 4, ...values: number[]): Buffer => {
  const bytes = Buffer.alloc(values.length * size);
  for (const [i, value] of values.entries()) bytes.writeUIntBE(value, i * size, size);
  return bytes;
};

/**
 * The size includes the 8 bytes of the size and name themselves, so an empty box has size 8. The
 * name must have four characters.
 */
const createBox = (name: string, ...content: Buffer[]): Buffer => {
  const body = Buffer.concat(content);
  return Buffer.concat([writeIntegers(4, body.length + 8), Buffer.from(name, 'latin1'), body]);
};

/** Some boxes of an MP4 file begin with a version and flags. */
const createVersionedBox = (name: string, flags: number, ...content: Buffer[]): Buffer =>
  createBox(name, writeIntegers(4, flags), ...content);

const identityMatrix = writeIntegers(4, 0x10000, 0, 0, 0, 0x10000, 0, 0, 0, 0x40000000);

/**
 * Units in an MP4 file have their length in front instead of a start code. The 0xff in `avcC`
 * announces lengths of 4 bytes, so both must agree.
 */
const prependLength = (unit: Buffer): Buffer => Buffer.concat([writeIntegers(4, unit.length), unit]);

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
  const samples = frames.map(prependLength);
  // Time is counted in frames, as the time scale is `perSecond`: 200 frames at 25 per second last
  // 8 seconds.
  const duration = frames.length;
  const set = (unit: Buffer) => Buffer.concat([writeIntegers(1, 1), writeIntegers(2, unit.length), unit]);
  // The byte 0xe1 already contains the count of one sequence header, so the count that `set`
  // writes is cut off there. The picture header keeps it.
  const avcC = createBox(
    'avcC',
    Buffer.of(1, sequence[1] ?? 0, sequence[2] ?? 0, sequence[3] ?? 0, 0xff, 0xe1),
    set(sequence).subarray(1),
    set(picture),
  );
  const avc1 = createBox(
    'avc1',
    writeIntegers(2, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, width, height, 0x48, 0, 0x48, 0, 0, 0, 1),
    Buffer.alloc(32),
    writeIntegers(2, 0x18, 0xffff),
    avcC,
  );
  const moov = (start: number): Buffer => {
    // All frames form a single chunk, so one position, `start`, is enough to find them. Only frame
    // 1 is listed as a place where decoding can begin.
    const table = createBox(
      'stbl',
      createVersionedBox('stsd', 0, writeIntegers(4, 1), avc1),
      createVersionedBox('stts', 0, writeIntegers(4, 1, frames.length, 1)),
      createVersionedBox('stss', 0, writeIntegers(4, 1, 1)),
      createVersionedBox('stsc', 0, writeIntegers(4, 1, 1, frames.length, 1)),
      createVersionedBox('stsz', 0, writeIntegers(4, 0, frames.length, ...samples.map(({ length }) => length))),
      createVersionedBox('stco', 0, writeIntegers(4, 1, start)),
    );
    const where = createBox('dinf', createVersionedBox('dref', 0, writeIntegers(4, 1), createVersionedBox('url ', 1)));
    const media = createBox(
      'mdia',
      createVersionedBox('mdhd', 0, writeIntegers(4, 0, 0, perSecond, duration), writeIntegers(2, 0x55c4, 0)),
      createVersionedBox('hdlr', 0, writeIntegers(4, 0), Buffer.from('vide'), Buffer.alloc(13)),
      createBox('minf', createVersionedBox('vmhd', 1, Buffer.alloc(8)), where, table),
    );
    // Width and height are fixed-point numbers with 16 bits for the fraction, hence the shift.
    const head = createVersionedBox(
      'tkhd',
      3,
      writeIntegers(4, 0, 0, 1, 0, duration, 0, 0, 0, 0),
      identityMatrix,
      writeIntegers(4, width << 16, height << 16),
    );
    return createBox(
      'moov',
      createVersionedBox(
        'mvhd',
        0,
        writeIntegers(4, 0, 0, perSecond, duration, 0x10000, 0x1000000, 0, 0),
        identityMatrix,
        Buffer.alloc(24),
        writeIntegers(4, 2),
      ),
      createBox('trak', head, media),
    );
  };
  const kind = createBox('ftyp', Buffer.from('isom'), writeIntegers(4, 512), Buffer.from('isomavc1mp41'));
  // `moov` contains the position of the frames, which depends on its own size. A trial with 0
  // gives that size, because the position takes 4 bytes whatever its value. The 8 skips the header
  // of `mdat`.
  const start = kind.length + moov(0).length + 8;
  return Buffer.concat([kind, moov(start), createBox('mdat', ...samples)]);
}
