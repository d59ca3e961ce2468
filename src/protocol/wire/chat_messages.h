#pragma once
#include "protocol/wire/chat_packet.h"

// Every message of the chat server and its client.
const ChatMessageTable& ChatMessages();
