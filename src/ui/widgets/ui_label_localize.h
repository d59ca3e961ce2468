#pragma once
#include "engine/scene/kind.h"

// Gives the label on its object the text of a key.
class UI_LabelLocalize : public Component {
 public:
  static void Describe(Kind<UI_LabelLocalize>& kind);
  void OnStart() override;

  std::string local_id;
  bool not_bundle = false; // one of the texts that are there before any download
};
