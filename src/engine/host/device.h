#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>

enum class Network { None, Mobile, LocalArea };

// Two-letter codes: "ko", "KR". The country may be missing.
struct Locale {
  std::string language;
  std::string country{};
};

// What the device that the client runs on tells and does. Tests put one of their own in its place.
class Device {
 public:
  virtual ~Device() = default;

  // From 0 to 1; -1 when the device has no battery.
  virtual float BatteryLevel() const;
  virtual Network Reachable() const;
  virtual Locale SystemLanguage() const;
  // In bytes, where the client keeps its files.
  virtual std::uint64_t FreeDiskSpace() const;
  virtual std::string Clipboard() const;
  virtual void SetClipboard(const std::string& text);
  virtual void Vibrate();
  // The screen neither dims nor sleeps by itself from now on.
  virtual void KeepAwake();
  // A web page or another app's page, in the program that the device has for it.
  virtual void Open(const std::string& address);
};

Device& ThisDevice();
// Returns the one before.
std::unique_ptr<Device> SetDevice(std::unique_ptr<Device> device);

// Where the client keeps what it saves and downloads: the folder that CLIENT_DATA names, else the device's
// own place for such files.
std::filesystem::path DataFolder();

// Where the program itself lies.
std::filesystem::path ProgramFolder();

// The folder with what ships, assets above all: the program's own once it is installed, else that in which it
// was started, as in a work tree.
std::filesystem::path ShippedFolder();
