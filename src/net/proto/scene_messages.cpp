#include "net/proto/scene_messages.h"

#include "net/proto/message_type.h"

namespace PBProto {

template struct Compiled<ChangeScene_C2S, ChangeScene_S2C, SceneLoadFinish_C2S, SceneLoadFinish_S2C, Monster,
                         SceneLoadMonsters_C2S, PBEntity, AddEntity_S2C, DeleteEntity_S2C, PBEntityPart, EntityRun_C2S,
                         EntityStand_C2S, EntityMove_C2S, EntityStop_C2S, PBMsgC2SPetRunRequest, EntityModeChange_S2C,
                         EntityRageChange_S2C>;

}  // namespace PBProto
