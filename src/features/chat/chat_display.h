#pragma once

// Windows that fill the screen put the chat away, and bring it back as the scene has it. There may be none.
void StopChat();
void RestartChat();
