#pragma once

// What the game asks of the picture: more beauty, or more frames.
struct Quality {
  int level = 2; // 0 to 2; 3 to 5 are the same without shadows
  bool shadows = true; // off, no level has any
  int shaderDetail = 300; // the most that shaders may do
  int lines = 0; // a higher picture is made with so many lines, and then stretched; 0: none is
  bool verticalSync = true; // frames wait for the screen
  bool hasGraphicsCard = true; // else the processor draws, sample by sample, while somebody watches

  bool HasShadows() const { return shadows && level < 3; }
  // For clean edges.
  int SamplesPerPixel() const { return 1 << level % 3; }
};

inline Quality quality;
