// The components in which other editions reach their SDKs. Templates may name them; here they do nothing.
#include "engine/scene/kind.h"

namespace {

template <class Self>
struct IdleSdk : Component {
  static void Describe(Kind<Self>&) {}
};

} // namespace

struct KestrixSdkEventhandler : IdleSdk<KestrixSdkEventhandler> {};
struct GamePotSdkEventHandler : IdleSdk<GamePotSdkEventHandler> {};
struct HuaweiSdkEventHandler : IdleSdk<HuaweiSdkEventHandler> {};
struct HuoUnionSdkEventHandler : IdleSdk<HuoUnionSdkEventHandler> {};
struct BrintelSdkEventHandler : IdleSdk<BrintelSdkEventHandler> {};
struct AdBrixSdkEventHandler : IdleSdk<AdBrixSdkEventHandler> {};
struct VelquinSdkEventHandler : IdleSdk<VelquinSdkEventHandler> {};
struct KochavaConfiguration : IdleSdk<KochavaConfiguration> {};
struct OneStoreIap : IdleSdk<OneStoreIap> {
  static inline Ref<OneStoreIap> instance;
};

COMPONENT(KestrixSdkEventhandler);
COMPONENT(GamePotSdkEventHandler);
COMPONENT(HuaweiSdkEventHandler);
COMPONENT(HuoUnionSdkEventHandler);
COMPONENT(BrintelSdkEventHandler);
COMPONENT(AdBrixSdkEventHandler);
COMPONENT(VelquinSdkEventHandler);
COMPONENT(KochavaConfiguration);
COMPONENT(OneStoreIap);
