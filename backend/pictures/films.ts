import sharp from 'sharp';
import { createHeaders, type Frame, margin, movedFrame, type Shift, stillFrame } from './h264.ts';
import { writeMp4 } from './mp4.ts';

const perSecond = 25;
const seconds = 8;

/**
 * Returns the position of the camera when `part` of the film (0 to 1) has passed. The camera moves to the right and
 * back, and ends where it began.
 */
function shiftAt(part: number): Shift {
  const wander = (turns: number) => Math.round((margin - 4) * 2 * (1 - Math.cos(part * turns * 2 * Math.PI)));
  return [wander(1), Math.round(wander(2) / 3)];
}

/** Makes a short film from a still picture by moving the camera. */
export async function createFilm(source: string | Buffer): Promise<Buffer> {
  const { data, info } = await sharp(Buffer.from(source)).removeAlpha().raw().toBuffer({ resolveWithObject: true });
  const frame: Frame = { width: info.width, height: info.height, pixels: data };
  const moved = Array.from({ length: perSecond * seconds - 1 }, (_, i) =>
    movedFrame(frame, shiftAt((i + 1) / (perSecond * seconds)), i + 1),
  );
  return writeMp4({
    width: frame.width - margin,
    height: frame.height - margin,
    perSecond,
    ...createHeaders(frame),
    frames: [stillFrame(frame), ...moved],
  });
}
