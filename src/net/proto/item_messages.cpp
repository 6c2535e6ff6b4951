/*
 * Compiles the run-time types of the item, bag, money and gold exchange messages in one place.
 */
#include "net/proto/item_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

// A class missing from this list gets no TypeOf value here, which Encode and Decode need at link
// time.
template struct Compiled<BagItem, Money, AcquiredElement, AcquiredReward, NotAcquiredTemplateElement, NotAcquiredReward,
                         ItemCountLimit, AllBagItem_S2C, SyncBagItem_S2C, SellBagItem_C2S, SellBagItem_S2C,
                         UseBagItem_C2S, UseBagItem_S2C, ChipSynthesise_C2S, ChipSynthesise_S2C, BuyItem_C2S,
                         BuyItem_S2C, ItemCountLimit_S2C, AllMoney_S2C, SyncMoney_S2C, ExchangeElement,
                         ExchangeGoldInfo, GetExchangeGoldInfo_S2C, ExchangeGold_C2S, ExchangeGold_S2C>;

}  // namespace PBProto
