#include "protocol/account/account.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddAccountMessages(MessageTable& table) {
  table.Add<Request_Account_Push_Info>({CM_ACCOUNT_PUSH_INFO});
  table.Add<Receive_Account_Push_Info>({SM_ACCOUNT_PUSH_INFO});
  table.Add<Request_Account_Push_Agreement>({CM_ACCOUNT_PUSH_AGREEMENT});
  table.Add<Receive_Account_Push_Agreement>({SM_ACCOUNT_PUSH_AGREEMENT});
  table.Add<Request_Account_Email_Register>({CM_ACCOUNT_EMAIL_REGISTER});
  table.Add<Receive_Account_Email_Register>({SM_ACCOUNT_EMAIL_REGISTER});
  table.Add<Receive_Account_Guest_Android_Link>({SM_ACCOUNT_GUEST_ANDROID_LINK});
  table.Add<Request_AccountWithdrawal>({CM_ACCOUNT_WITHDRAWAL});
  table.Add<Receive_Account_Withdrawal>({SM_ACCOUNT_WITHDRAWAL});
  table.Add<Receive_Login_Attend_Info>({SM_LOGIN_ATTEND_INFO});
  table.Add<Request_Supporter_Set>({CM_SUPPORTER_SET});
  table.Add<Receive_Supporter_Set>({SM_SUPPORTER_SET});
  table.Add<Request_Supporter_Info>({CM_SUPPORTER_INFO});
  table.Add<Receive_Supporter_Info>({SM_SUPPORTER_INFO});
  table.Add<Request_Referral_Info>({CM_REFERRAL_INFO});
  table.Add<Receive_Referral_Info>({SM_REFERRAL_INFO});
  table.Add<ReceivePacket>({SM_ACCOUNT_GUEST_BRINTEL_LINK});
}
