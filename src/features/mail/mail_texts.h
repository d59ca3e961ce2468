#pragma once
#include <string>

struct RES_PostEntity;

// What a mail says in the list: notes their beginning, all others what their kind says in the table of mail.
struct MailTexts {
  std::string title, text;
};
MailTexts TextsOf(const RES_PostEntity& post);

// What it is about.
std::string MailIcon(const RES_PostEntity& post);
// Who sent it; nobody has a face who isn't a player.
std::string SenderIcon(const RES_PostEntity& post);
bool IsFromPlayer(const RES_PostEntity& post);
