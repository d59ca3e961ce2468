#pragma once

// Makes what lives through all scenes.
class CreateDontDestroy {
 public:
  static void Destroy_MMOUI() {}
  static void ReloadPrefabs() {}
};
