/*
 * Answers questions about the machine through SDL, POSIX and the standard library, with a fallback
 * value wherever a query fails. ThisDevice and SetDevice share one static pointer, so a replaced
 * device takes effect at the next ThisDevice call. The folder functions stand apart from that
 * object: FreeDiskSpace measures the place that DataFolder picks, and replacing the device doesn't
 * move the folders.
 */
#include "engine/host/device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <cstdlib>
#include <utility>

#include "engine/base/log.h"

namespace {

// Lets unique_ptr release SDL's results. Overload resolution picks the release: an SDL_Haptic
// pointer matches exactly and is closed, while other pointers convert to void* and go to SDL_free.
struct FreeSdl {
  void operator()(void* memory) const { SDL_free(memory); }
  void operator()(SDL_Haptic* motor) const { SDL_HapticClose(motor); }
};

// Returns true if the network interface is active and leads outside of this machine.
bool LeadsOut(const ifaddrs& address) {
  const bool up = (address.ifa_flags & IFF_UP) && (address.ifa_flags & IFF_RUNNING);
  // An interface without an address has a null ifa_addr, so this check must come before reading
  // the family.
  const int family = address.ifa_addr ? address.ifa_addr->sa_family : AF_UNSPEC;
  return up && !(address.ifa_flags & IFF_LOOPBACK) && (family == AF_INET || family == AF_INET6);
}

std::unique_ptr<Device>& Current() {
  // Built at the first use, so the default device exists even if SetDevice is the first call.
  static std::unique_ptr<Device> device = std::make_unique<Device>();
  return device;
}

} // namespace

float Device::BatteryLevel() const {
  int percent = -1;
  SDL_GetPowerInfo(nullptr, &percent);
  // SDL reports -1 for an unknown charge, which passes through; 35 percent becomes 0.35.
  return percent < 0 ? -1.f : static_cast<float>(percent) / 100;
}

Network Device::Reachable() const {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first) != 0) return Network::None;
  // Frees the whole list on every return path. The loop only walks it and must not free single
  // entries.
  const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> all(first, &freeifaddrs);
  Network best = Network::None;
  for (const ifaddrs* address = first; address; address = address->ifa_next) {
    if (!LeadsOut(*address)) continue;
    // On Linux, the names of mobile network interfaces start like this.
    const bool mobile = std::string_view(address->ifa_name).starts_with("ww");
    // Relies on the order None < Mobile < LocalArea in the enum: with both wwan0 and eth0 up, the
    // result is LocalArea.
    best = std::max(best, mobile ? Network::Mobile : Network::LocalArea);
  }
  return best;
}

Locale Device::SystemLanguage() const {
  // SDL returns an array in order of preference, in one allocation. Only the first entry is used,
  // and a single SDL_free releases everything.
  const std::unique_ptr<SDL_Locale, FreeSdl> locales(SDL_GetPreferredLocales());
  if (!locales || !locales->language) return {"en"};
  return {locales->language, locales->country ? locales->country : ""};
}

std::uint64_t Device::FreeDiskSpace() const {
  std::error_code error;
  const auto space = std::filesystem::space(DataFolder(), error);
  // An error also gives 0, so callers can't tell it from a full disk.
  return error ? 0 : space.available;
}

std::string Device::Clipboard() const {
  const std::unique_ptr<char, FreeSdl> text(SDL_GetClipboardText());
  return text ? text.get() : "";
}

void Device::SetClipboard(const std::string& text) {
  if (SDL_SetClipboardText(text.c_str()) != 0) LogWarning("Can't copy to the clipboard: {}", SDL_GetError());
}

void Device::Vibrate() {
  if (SDL_InitSubSystem(SDL_INIT_HAPTIC) != 0) return;
  // Opened once, after the haptic subsystem has started. The result is kept for later calls, even
  // if it is null.
  static const std::unique_ptr<SDL_Haptic, FreeSdl> motor(SDL_HapticOpen(0));
  // Plays at full strength for 400 milliseconds.
  if (motor && SDL_HapticRumbleInit(motor.get()) == 0) SDL_HapticRumblePlay(motor.get(), 1, 400);
}

void Device::KeepAwake() {
  SDL_DisableScreenSaver();
}

void Device::Open(const std::string& address) {
  if (SDL_OpenURL(address.c_str()) != 0) LogWarning("{} can't be opened: {}", address, SDL_GetError());
}

Device& ThisDevice() {
  return *Current();
}

std::unique_ptr<Device> SetDevice(std::unique_ptr<Device> device) {
  // The caller owns the returned device. References obtained earlier from ThisDevice point to it
  // and end with it. The new device must not be null, because ThisDevice dereferences it
  // unchecked.
  return std::exchange(Current(), std::move(device));
}

std::filesystem::path DataFolder() {
  // A variable that is set but empty counts as not set.
  if (const char* folder = std::getenv("CLIENT_DATA"); folder && *folder) {
    std::error_code ignored;
    // A failure here isn't reported; the path is returned anyway, and later file operations on it
    // will fail.
    std::filesystem::create_directories(folder, ignored);
    return folder;
  }
  const std::unique_ptr<char, FreeSdl> folder(SDL_GetPrefPath("", "varnhold"));
  return folder ? std::filesystem::path(folder.get()) : std::filesystem::temp_directory_path() / "varnhold";
}

std::filesystem::path ProgramFolder() {
  const std::unique_ptr<char, FreeSdl> folder(SDL_GetBasePath());
  return folder ? folder.get() : ".";
}

std::filesystem::path ShippedFolder() {
  std::error_code ignored;
  // The error overload makes an unreadable path count as not installed instead of throwing.
  const bool isInstalled = std::filesystem::is_directory(ProgramFolder() / "assets", ignored);
  return isInstalled ? ProgramFolder() : ".";
}
