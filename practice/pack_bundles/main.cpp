/*
 * Passes two folders to the bundle packer; bad usage exits with 2, failure with 1.
 */
#include "practice/bundle_packer.h"

int main(int count, char** words) {
  if (count != 3) {
    fmt::print(stderr, "Packs each folder of assets into a bundle: pack_bundles ASSETS PATCH_FOLDER\n");
    return 2;
  }
  return practice::PackBundles(words[1], words[2]) ? 0 : 1;
}
