#pragma once
#include "core/events/event_params.h"
#include "ui/sequences/ui_sequence.h"

namespace CommonClass {
struct StageResultInfo;
}

// Plays the steps of a result window one after another, once. The layout lists them:
//   <UI_SequenceManager><lst_Sequence step="Exp" wait="0.2" order="0.25"/>...</UI_SequenceManager>
class UI_SequenceManager : public Component {
 public:
  static void Describe(Kind<UI_SequenceManager>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // Passes each step the part of the result that it shows.
  void SetData(const CommonClass::StageResultInfo& result, bool isStageClear);
  void Activate();
  void Skip();
  Ref<UI_Sequence> GetSuequence(E_Result_Sequence sequence) const;
  // Returns the value for a step that shows a number, or -1 for other steps.
  static std::int64_t GetData(E_Result_Sequence type, const CommonClass::StageResultInfo& result,
                              bool isStageClear);

 private:
  struct Entry {
    static void Describe(RecordMembers<Entry>& record);
    Ref<UI_Sequence> step;
    float wait = 0, order = 0;
  };

  void EndSequence() const;

  std::vector<Entry> lst_Sequence;
  EventParamInGamePlayCount playCount;
  std::size_t sequenceIndex = 0;
  bool isEndSequence = false; // true: EndSequence() has run for the start of the last step
};
