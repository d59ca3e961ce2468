/*
 * Binds the web service's paths to handlers, steps the services together, and gives a client the
 * addresses under which it finds them. Payments and debug commands that arrive over the web act
 * directly on the world, while simulated faults go to the service that the request names. Handlers
 * answer with text, or with `nullopt` when they have nothing to give. Saving is optional: until
 * RememberIn succeeds, `memory` is null and its users here skip it.
 */
#include "practice/practice_server.h"

#include <nlohmann/json.hpp>

#include "practice/memory/take_over.h"
#include "practice/patch_files.h"
#include "practice/shop/shop.h"
#include "practice/world/debug_commands.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

namespace {

// Looks in both directions of the world and chat protocols; a name from another protocol doesn't
// count.
bool IsMessage(const std::string& name) {
  return ValueOf<WorldMap_SM_Protocol>(name) || ValueOf<WorldMap_CM_Protocol>(name) ||
         ValueOf<Chat_SM_Protocol>(name) || ValueOf<Chat_CM_Protocol>(name);
}

} // namespace

// The handlers keep `this`, so the server must stay at its address for as long as `web` can call
// them.
PracticeServer::PracticeServer(std::filesystem::path folder) : patchFolder(std::move(folder)) {
  using Query = WebService::Query;
  web.On("/patch/", [this](const std::string& path, Query) { return PatchFile(patchFolder, path); });
  web.On("/captcha-bin/v1/ncaptcha",
         [this](const std::string&, Query query) { return CaptchaPicture(query["key"]); });
  web.On("/paid/", [this](const std::string& order, Query) {
    // Save first: the store doesn't report a payment again once it has been thanked.
    const bool isKept = HandlePayment(world, order) && (!memory || memory->SaveNow());
    // A failed save withholds the thanks. Without a memory, a handled payment is enough.
    return isKept ? std::optional<std::string>("Thanks.\n") : std::nullopt;
  });
  web.On("/location", [](const std::string&, Query) { return R"({"country": "KR", "city": "Seoul"})"; });
  web.On("/debug/", [this](const std::string& command, Query) {
    return RunDebugCommand(world, command) ? std::optional<std::string>("Done.\n") : std::nullopt;
  });
  web.On(WebService::faultPages, std::bind_front(&PracticeServer::Misbehave, this));
}

void PracticeServer::Update(double seconds) {
  signIn.Update(seconds);
  world.Update(seconds);
  chat.Update(seconds);
  web.Update(seconds);
  // Comes last, so that a save made here includes what the services changed in this step.
  if (memory) memory->Update(seconds);
}

bool PracticeServer::RememberIn(const std::filesystem::path& path, const std::string& forgottenAccount,
                                bool isPassing) {
  auto file = SaveFile::Open(path);
  // The world takes over the file's state before the new Memory exists, and a failure leaves
  // `memory` as it was. `commit` is read here, so set it before this call.
  if (!file || !TakeOver(*file, NameOfBuild(commit), isPassing, world)) return false;
  memory = std::make_unique<Memory>(std::move(file), *this, forgottenAccount);
  return true;
}

void PracticeServer::SetEdition(e_Server_Mode edition) {
  signIn.edition = world.edition = edition;
}

nlohmann::json PracticeServer::ClientSettings() const {
  // The same address for each server that the client's settings can name.
  return {{"serverUrlList", fmt::format("127.0.0.1:{}", signIn.Port())},
          {"assetBundleUrlList", web.Url("/patch")},
          {"useAssetBundle", PatchFile(patchFolder, "version_data.json").has_value()},
          {"ServiceViewUrl", web.Url("/patch/terms.html")},
          {"captchaUrl", web.Url()},
          {"paymentReportUrl", web.Url("/paid/")},
          {"locationUrl", web.Url("/location")},
          {"chatPublicKey", chat.PublicKey()},
          {"servermode", world.edition == e_Server_Mode::KW ? "KW" : "GLOBAL"}};
}

std::optional<std::string> PracticeServer::CaptchaPicture(const std::string& key) const {
  const auto picture = realm.captchas.Picture(key);
  const auto file = picture ? EncodeBitmap(*picture) : std::nullopt;
  return file ? std::optional(std::string(file->begin(), file->end())) : std::nullopt;
}

std::optional<std::string> PracticeServer::Misbehave(const std::string& service, WebService::Query query) {
  const std::map<std::string, std::reference_wrapper<ServicePorts>> services{
      {"signin", signIn}, {"world", world}, {"chat", chat}, {"web", web}};
  const auto found = services.find(service);
  const auto kind = ValueOf<Fault::Kind>(query["how"]);
  if (found == services.end() || !kind) return std::nullopt;
  Fault fault{*kind, query["answer"]};
  if (!fault.answer.empty() && service != "web" && !IsMessage(fault.answer))
    return "No message has that name.\n";
  // Checking `contains` first keeps the fault's default duration if the request names none;
  // operator[] would add an empty string, which atof turns into 0.
  if (query.contains("seconds")) fault.seconds = std::atof(query["seconds"].c_str());
  found->second.get().Misbehave(std::move(fault));
  return "The fault will be simulated.\n";
}

} // namespace practice
