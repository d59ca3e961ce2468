#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// A line on the buttons that start another stage at the end of one. It says how that entry will be paid, also
// after a recharge. Empty in stages without entries.
class EntryNote : public Component {
 public:
  static void Describe(Kind<EntryNote>&) {}
  void OnEnable() override { Refresh(); }
  void OnFrame() override { Refresh(); }

 private:
  void Refresh() const;
};
