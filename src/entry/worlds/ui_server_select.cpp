// The older, plain list of worlds. The title still carries it, hidden, and nothing fills it.
#include "engine/scene/kind.h"
#include "net/session_records.h"
#include "ui/lists/ui_scroll_item.h"
#include "ui/lists/ui_scroll_view.h"

class UI_ServerSelect : public Component {
 public:
  static void Describe(Kind<UI_ServerSelect>&) {}
};

class UI_ServerScrollItem : public UI_ScrollItem<RES_WorldEntity> {
 public:
  static void Describe(Kind<UI_ServerScrollItem>&) {}
};

class UI_ServerScrollView : public UI_ScrollView<UI_ServerScrollItem, RES_WorldEntity> {
 public:
  static void Describe(Kind<UI_ServerScrollView>& kind) { kind.Extends<UI_ScrollViewBase>(); }
};

COMPONENT(UI_ServerSelect);
COMPONENT(UI_ServerScrollItem);
COMPONENT(UI_ServerScrollView);
