/** Writes numbers as bits, in the formats of the H.264 standard. */
class BitWriter {
  #bytes: number[] = [];
  #free = 0;

  put(value: number, count: number): this {
    for (let i = count - 1; i >= 0; i--) {
      if (!this.#free) {
        this.#bytes.push(0);
        this.#free = 8;
      }
      this.#free--;
      if ((value >>> i) & 1) this.#bytes[this.#bytes.length - 1] = (this.#bytes.at(-1) as number) | (1 << this.#free);
    }
    return this;
  }

  /** Writes numbers in the format "ue(v)", in which small numbers need few bits. */
  unsigned(...values: number[]): this {
    for (const value of values) {
      const length = 32 - Math.clz32(value + 1);
      this.put(0, length - 1).put(value + 1, length);
    }
    return this;
  }

  /** Writes a number that can be negative, in the format "se(v)". */
  signed(value: number): this {
    return this.unsigned(value > 0 ? value * 2 - 1 : -value * 2);
  }

  align(): this {
    this.#free = 0;
    return this;
  }

  /** Ends a unit with a 1 bit, and fills the last byte with 0 bits. */
  finishUnit(): Buffer {
    this.put(1, 1).align();
    return this.toBuffer();
  }

  toBuffer(): Buffer {
    return Buffer.from(this.#bytes);
  }
}

/**
 * The bytes 0, 0, 1 start a new unit, so they must not occur inside one. A byte with the value 3 after two zeros
 * prevents this.
 */
function escapeStartCodes(unit: Buffer): Buffer {
  const safe = Buffer.alloc(Math.ceil(unit.length * 1.5) + 4);
  let length = 0;
  let zeros = 0;
  for (const byte of unit) {
    if (zeros >= 2 && byte <= 3) {
      safe[length++] = 3;
      zeros = 0;
    }
    safe[length++] = byte;
    zeros = byte === 0 ? zeros + 1 : 0;
  }
  return safe.subarray(0, length);
}

export type Frame = { width: number; height: number /** Three bytes for each pixel. */; pixels: Buffer };

/**
 * Films show a still picture as if a camera moved over it. This is how far the camera can move to the right and down,
 * in pixels. It does not move left or up, because some players ignore cropping on those sides.
 */
export const cameraMargin = 48;

/** The position of the simulated camera over the still picture, in quarters of a pixel. */
export type CameraPosition = [x: number, y: number];

const countBlocks = (pixels: number): number => Math.ceil(pixels / 16);

/**
 * Returns the headers that a player needs before the first frame. The frames are larger than the film by
 * `cameraMargin`, and the headers tell players to cut the rest off.
 */
export function createHeaders({ width, height }: Frame): { sequence: Buffer; picture: Buffer } {
  const sequence = new BitWriter()
    .put(0x67, 8)
    .put(66, 8)
    .put(0xc0, 8)
    .put(31, 8)
    .unsigned(0, 0, 0, 12, 1)
    .put(0, 1)
    .unsigned(countBlocks(width) - 1, countBlocks(height) - 1)
    .put(0b111, 3)
    .unsigned(
      0,
      (countBlocks(width) * 16 - width + cameraMargin) / 2,
      0,
      (countBlocks(height) * 16 - height + cameraMargin) / 2,
    )
    // Colours follow the HD television standard. Frames are stored in the sequence in which they are shown.
    .put(0b1001, 4)
    .put(5, 3)
    .put(0b01, 2)
    .put(0x010101, 24)
    .put(0b000000_11, 7)
    .unsigned(0, 0, 16, 16, 0, 1)
    .finishUnit();
  const picture = new BitWriter()
    .put(0x68, 8)
    .unsigned(0, 0)
    .put(0, 2)
    .unsigned(0, 0, 0)
    .put(0, 3)
    .signed(0)
    .signed(0)
    .signed(0)
    .put(0b100, 3)
    .finishUnit();
  return { sequence: escapeStartCodes(sequence), picture: escapeStartCodes(picture) };
}

const createSliceHeader = (first: boolean, order: number): BitWriter => {
  const bits = new BitWriter()
    .put(first ? 0x65 : 0x01, 8)
    .unsigned(0, first ? 7 : 5, 0)
    .put(first ? 0 : 1, 4);
  if (first) bits.unsigned(0);
  // These two 0 bits make the first frame the reference for all others. In later frames, they keep this reference
  // unchanged.
  return bits
    .put(order * 2, 16)
    .put(0, 2)
    .signed(0)
    .unsigned(1);
};

/** Writes a complete frame, without compression. */
export function writeFirstFrame({ width, height, pixels }: Frame): Buffer {
  const head = createSliceHeader(true, 0);
  const parts: Buffer[] = [];
  const at = (x: number, y: number, channel: number): number =>
    pixels[(Math.min(y, height - 1) * width + Math.min(x, width - 1)) * 3 + channel] as number;
  for (let top = 0; top < height; top += 16) {
    for (let left = 0; left < width; left += 16) {
      const block = Buffer.alloc(384);
      for (let i = 0; i < 256; i++) {
        const [x, y] = [left + (i % 16), top + (i >> 4)];
        block[i] = Math.round(16 + 0.1826 * at(x, y, 0) + 0.6142 * at(x, y, 1) + 0.062 * at(x, y, 2));
      }
      for (let i = 0; i < 64; i++) {
        const [x, y] = [left + (i % 8) * 2, top + (i >> 3) * 2];
        const [red, green, blue] = [at(x, y, 0), at(x, y, 1), at(x, y, 2)];
        block[256 + i] = Math.round(128 - 0.1006 * red - 0.3386 * green + 0.4392 * blue);
        block[320 + i] = Math.round(128 + 0.4392 * red - 0.3989 * green - 0.0403 * blue);
      }
      const lead = parts.length ? new BitWriter() : head;
      parts.push(lead.unsigned(25).align().toBuffer(), block);
    }
  }
  return escapeStartCodes(Buffer.concat([...parts, Buffer.of(0x80)]));
}

/**
 * Writes a frame that shows the first frame again, moved as a whole. Only the blocks in the first row and column are
 * written. All other blocks are skipped, and take the movement from their neighbours.
 */
export function writeMovedFrame({ width, height }: Frame, [x, y]: CameraPosition, order: number): Buffer {
  const bits = createSliceHeader(false, order);
  const columns = countBlocks(width);
  let skipped = 0;
  for (let i = 0; i < columns * countBlocks(height); i++) {
    if (i >= columns && i % columns) {
      skipped++;
      continue;
    }
    bits.unsigned(skipped, 0);
    bits
      .signed(i ? 0 : x)
      .signed(i ? 0 : y)
      .unsigned(0);
    skipped = 0;
  }
  if (skipped) bits.unsigned(skipped);
  return escapeStartCodes(bits.finishUnit());
}
