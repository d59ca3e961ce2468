#pragma once
#include <vector>

#include "engine/scene/object.h"

class Label;
class Sprite;
struct JobStepData;

// A card of the character select's job page: one later step of a job.
class JobStepsUIGroup : public Component {
 public:
  static void Describe(Kind<JobStepsUIGroup>& kind);

  void Show(const JobStepData& step);

 private:
  enum JobStepInfoType { STATUS, STYLEATK, SPECIAL };

  Ref<Sprite> icon;
  Ref<Label> title;
  std::vector<Ref<Label>> InfoValueLabel;
  std::vector<Ref<Sprite>> RepSkill;
};
