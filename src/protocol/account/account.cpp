/*
 * Ties the account messages to their ids in the message table. A pair of ids joins a request to
 * its reply; a single id stands for a message that has no partner here.
 */
#include "protocol/account/account.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddAccountMessages(MessageTable& table) {
  table.Add<Request_Account_Push_Info, Receive_Account_Push_Info>(
      {{CM_ACCOUNT_PUSH_INFO, SM_ACCOUNT_PUSH_INFO}});
  table.Add<Request_Account_Push_Agreement, Receive_Account_Push_Agreement>(
      {{CM_ACCOUNT_PUSH_AGREEMENT, SM_ACCOUNT_PUSH_AGREEMENT}});
  table.Add<Request_Account_Email_Register, Receive_Account_Email_Register>(
      {{CM_ACCOUNT_EMAIL_REGISTER, SM_ACCOUNT_EMAIL_REGISTER}});
  // Registered without a request: the client has no message here that asks for it.
  table.Add<Receive_Account_Guest_Android_Link>({SM_ACCOUNT_GUEST_ANDROID_LINK});
  table.Add<Request_AccountWithdrawal, Receive_Account_Withdrawal>(
      {{CM_ACCOUNT_WITHDRAWAL, SM_ACCOUNT_WITHDRAWAL}});
  table.Add<Receive_Login_Attend_Info>({SM_LOGIN_ATTEND_INFO});
  table.Add<Request_Supporter_Set, Receive_Supporter_Set>({{CM_SUPPORTER_SET, SM_SUPPORTER_SET}});
  table.Add<Request_Supporter_Info, Receive_Supporter_Info>({{CM_SUPPORTER_INFO, SM_SUPPORTER_INFO}});
  table.Add<Request_Referral_Info, Receive_Referral_Info>({{CM_REFERRAL_INFO, SM_REFERRAL_INFO}});
  // The base class itself serves as the type, because no fields are read from this message.
  table.Add<ReceivePacket>({SM_ACCOUNT_GUEST_BRINTEL_LINK});
}
