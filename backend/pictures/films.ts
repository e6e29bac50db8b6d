import sharp from 'sharp';
import {
  type CameraPosition,
  cameraMargin,
  createHeaders,
  type Frame,
  writeFirstFrame,
  writeMovedFrame,
} from './h264.ts';
import { writeMp4 } from './mp4.ts';

const framesPerSecond = 25;
const filmSeconds = 8;

/**
 * The film shows a still picture as if a camera moved over it. Returns the camera's position when `part` of the film (0
 * to 1) has passed. The camera moves to the right and back, and ends where it began.
 */
function cameraPositionAt(part: number): CameraPosition {
  const wander = (turns: number) => Math.round((cameraMargin - 4) * 2 * (1 - Math.cos(part * turns * 2 * Math.PI)));
  return [wander(1), Math.round(wander(2) / 3)];
}

/** Makes a short film from a still picture, as if a camera moved over the picture. */
export async function createFilm(source: string | Buffer): Promise<Buffer> {
  const { data, info } = await sharp(Buffer.from(source)).removeAlpha().raw().toBuffer({ resolveWithObject: true });
  const frame: Frame = { width: info.width, height: info.height, pixels: data };
  const moved = Array.from({ length: framesPerSecond * filmSeconds - 1 }, (_, i) =>
    writeMovedFrame(frame, cameraPositionAt((i + 1) / (framesPerSecond * filmSeconds)), i + 1),
  );
  return writeMp4({
    width: frame.width - cameraMargin,
    height: frame.height - cameraMargin,
    perSecond: framesPerSecond,
    ...createHeaders(frame),
    frames: [writeFirstFrame(frame), ...moved],
  });
}
