#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>

enum class Network { None, Mobile, LocalArea };

// Two-letter codes such as "ko" and "KR". The country may be empty.
struct Locale {
  std::string language;
  std::string country{};
};

// The device on which the client runs. Tests replace it by their own.
class Device {
 public:
  virtual ~Device() = default;

  // Returns 0 to 1, or -1 if the device has no battery.
  virtual float BatteryLevel() const;
  virtual Network Reachable() const;
  virtual Locale SystemLanguage() const;
  // Returns the free bytes where the client stores its files.
  virtual std::uint64_t FreeDiskSpace() const;
  virtual std::string Clipboard() const;
  virtual void SetClipboard(const std::string& text);
  virtual void Vibrate();
  // Prevents the screen from dimming or going to sleep.
  virtual void KeepAwake();
  // Opens a web page, or a page of another app, in the device's program for it.
  virtual void Open(const std::string& address);
};

Device& ThisDevice();
// Replaces the device that ThisDevice returns. Returns the previous one.
std::unique_ptr<Device> SetDevice(std::unique_ptr<Device> device);

// Returns the folder for files that the client saves and downloads: the one in the variable CLIENT_DATA, or
// else the device's usual place.
std::filesystem::path DataFolder();

// Returns the folder that contains the program.
std::filesystem::path ProgramFolder();

// Returns the folder with the files that ship with the client, such as assets. This is the program's folder
// in an installed client, and otherwise the folder in which the program was started, such as a work tree.
std::filesystem::path ShippedFolder();
