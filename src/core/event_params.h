#pragma once
#include "core/common_method.h"
#include "core/event_manager.h"

// What the requests to the common windows carry. The content is the payload's own value.

struct EventParamPopupOneBtn : EventParam {
  OnClickConfirm onConfirmMethod;
  OnClickCancel onCancelMethod;
};

struct EventParamPopupTwoBtn : EventParam {
  OnClickConfirm onConfirmMethod;
  OnClickCancel onCancelMethod;
};
