#pragma once

// The game's settings for the picture: better quality, or more frames.
struct Quality {
  int level = 2; // 0 to 2; levels 3 to 5 are the same, but without shadows
  bool shadows = true; // if false, no level has shadows
  int shaderDetail = 300; // limit for the complexity of shaders
  int lines = 0; // greatest height of the picture in pixels; higher windows stretch it; 0: no limit
  // If false, the processor draws the visible picture, and each sample costs time.
  bool hasGraphicsCard = true;

  bool HasShadows() const { return shadows && level < 3; }
  // Returns the samples for smooth edges.
  int SamplesPerPixel() const { return 1 << level % 3; }
};

inline Quality quality;
