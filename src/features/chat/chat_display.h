#pragma once

// Windows that fill the screen hide the chat with `StopChat`. `RestartChat` shows it again, if the scene has
// a chat.
void StopChat();
void RestartChat();
