import { screenScale } from './screen-scale';

describe('screenScale', () => {
  it.each([
    { body: [375, 812], screen: [375, 812, 3], scale: [1, 1, 1] },
    { body: [400, 900], screen: [400, 900, 3], scale: [1, 1, 1] },
    { body: [400, 800], screen: [400, 800, 3], scale: [0.92, 0.92, 0.92] },
    { body: [400, 760], screen: [400, 760, 3], scale: [0.87, 0.88, 0.88] },
    { body: [400, 400], screen: [400, 400, 1], scale: [0.26, 0.46, 0.46] },
    { body: [375, 600], screen: [375, 667, 2], scale: [0.84, 0.84, 0.9] },
    { body: [768, 1000], screen: [768, 1024, 2], scale: [1.27, 0.7, 0.9] },
  ])('a page of $body on a screen of $screen', ({ body, screen, scale }) => {
    const [bodyWidth, bodyHeight] = body;
    const [screenWidth, screenHeight, pixelRatio] = screen;
    const { control, scan, other } = screenScale({
      bodyWidth,
      bodyHeight,
      screenWidth,
      screenHeight,
      pixelRatio,
    });
    expect([control, scan, other]).toEqual(scale);
  });
});
