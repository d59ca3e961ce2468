#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;
struct QuestInfo;

// Shows how far an episode has come.
// Not built yet.
class UI_QuestEpisode_Step : public Component {
 public:
  static void Describe(Kind<UI_QuestEpisode_Step>&) {}

  void Initialize() {}
  void SetEpisode(int /*episode*/, int /*step*/, int /*lastStep*/,
                  const std::shared_ptr<QuestInfo>& /*quest*/) {}
};
