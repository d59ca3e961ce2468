#pragma once

// Windows that fill the screen hide the chat with `StopChat`, and show it again with `RestartChat`, as the
// scene has it. Nothing happens if there is no chat.
void StopChat();
void RestartChat();
