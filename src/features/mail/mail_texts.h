#pragma once
#include <string>

struct RES_PostEntity;

// Texts of a mail in the list. A note shows how it begins; other mails show the texts for their kind from the
// table.
struct MailTexts {
  std::string title, text;
};
MailTexts TextsOf(const RES_PostEntity& post);

// Returns the icon for what the mail contains.
std::string MailIcon(const RES_PostEntity& post);
// Returns the icon of the sender. Only players have a face.
std::string SenderIcon(const RES_PostEntity& post);
bool IsFromPlayer(const RES_PostEntity& post);
