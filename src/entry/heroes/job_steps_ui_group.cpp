/*
 * Fills a card with the icon, job name, three descriptions and skill icons of one job step,
 * through widgets that Describe binds by name.
 */
#include "entry/heroes/job_steps_ui_group.h"

#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "entry/heroes/character_data.h"

COMPONENT(JobStepsUIGroup);

void JobStepsUIGroup::Describe(Kind<JobStepsUIGroup>& kind) {
  kind.Widget("Icon", &JobStepsUIGroup::icon);
  kind.Widget("Title", &JobStepsUIGroup::title);
  kind.Member("InfoValueLabel", &JobStepsUIGroup::InfoValueLabel);
  kind.Member("RepSkill", &JobStepsUIGroup::RepSkill);
}

void JobStepsUIGroup::Show(const JobStepData& step) {
  icon->SetName(step.icon);
  title->SetText(step.jobName);
  InfoValueLabel.at(STATUS)->SetText(step.status);
  InfoValueLabel.at(STYLEATK)->SetText(step.styleAtk);
  InfoValueLabel.at(SPECIAL)->SetText(step.special);
  // The bound list sets the number of icons; more than the four in the data would make at throw.
  for (std::size_t i = 0; i < RepSkill.size(); ++i) RepSkill[i]->SetName(step.skills.at(i));
}
