/*
 * Registers the marker component and describes its two fields by name, without any layout logic.
 */
#include "core/settings/iphonex_resolution_mgr.h"

#include "engine/scene/kind.h"

COMPONENT(IPhoneX_Resolution_Mgr);

void IPhoneX_Resolution_Mgr::Describe(Kind<IPhoneX_Resolution_Mgr>& kind) {
  kind.Member("type", &IPhoneX_Resolution_Mgr::type);
  kind.Member("dir", &IPhoneX_Resolution_Mgr::dir);
}
