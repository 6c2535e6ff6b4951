/*
 * Holds the constants and defaults that the rest of the client shares, and turns the names of
 * attachment points on models into integer hashes. The constexpr values are fixed at compile time,
 * while those that are only static inline are ordinary variables with one copy for the whole
 * program, so a write in one place is seen everywhere. NameHash computes the hashes from the name
 * constants, and two arrays list names and hashes in the same order, so an index found in one
 * serves for the other.
 */
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/device/application.h"
#include "engine/math.h"

namespace Game::Common {

// FNV-1a in 32 bits. It stands outside GlobalDefine because a class's own constexpr function
// cannot be called in the initialisers of its static constants while the class is still
// incomplete. Case counts, and a hash made in another way will not match these.
constexpr int NameHash(std::string_view name) {
  unsigned hash = 2166136261u;
  // Going through unsigned char keeps a character above 127 from being sign-extended, so the hash
  // does not depend on whether char is signed. The product wraps modulo 2^32, which is well
  // defined for unsigned numbers.
  for (const char c : name) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
  // Hashes above 2147483647 come out negative: an empty name leaves the start value 2166136261,
  // which becomes -2128831035. The sign therefore says nothing about whether a hash is valid.
  return static_cast<int>(hash);
}

/// Values that entities, fights, rendering, interface and loading share.
struct GlobalDefine {
  // 1500 * INT2FLOAT gives about 1.5; the way back, 1.5f * FLOAT2INT, gives 1500 but still as a
  // float, which the caller has to cast.
  static constexpr float INT2FLOAT = 0.001f;  // whole thousandths to float
  static constexpr int FLOAT2INT = 1000;
  static constexpr float ANIMATIONTRANSLATION = 0.15f;
  static constexpr int ZERO = 0, ONE = 1;
  static constexpr float FLOAT_ZERO = 0, FLOAT_ONE = 1;
  static constexpr float FLOAT_THRESHHOLD = 0.0001f;
  static constexpr float MAX_BUFF_MODEL_SCALE = 2, MAX_BUFF_EFFECT_SCALE = 2;

  static inline int LOGIN_SCENE_ID = 9999;
  static inline int KAI_CHANGE_CINEMA_SCENE_ID = 52;
  static inline float ANIMATION_CHANGE_INTERNAL = 0.9f;
  static inline float ANIMATION_CROSS_MIN = 0.01f;
  static inline int LOADING_TARGET_TIME_CONFIG_ID = 5501;
  static inline int LOADING_TARGET_CONFIG_ID = 5502;
  static inline int LOADING_SPEED_PER_SECONDS_CONFIG_ID = 5503;
  static inline std::string BALCK_SHADOW_NAME = "OthersShadow";
  static inline int MAX_POOL_COUNT = 10;                // of the component pools
  static inline float SERVER_POS_SYNC_INTERVAL = 0.3f;  // seconds
  // The divisor has to be a float: 53 / 255 in whole numbers would be 0, while this gives about
  // 0.208, 0.271 and 0.341.
  static inline engine::Color AvatarRenderColor{53 / 255.0f, 69 / 255.0f, 87 / 255.0f, 0};
  static inline engine::Color DissolveColor{1, 1, 1, 1};
  static inline int MediumTextureSize = 256;
  static inline float MAX_TIME = -1;
  static inline engine::Vector3 DEFAULT_TARGET_POS{10000, 10000, 10000};
  static inline engine::Vector3 HEAD_OFFSIDE{0, 0.3f, 0};
  static inline engine::Vector3 SHADOW_POSITION{0, 0.12f, 0};
  static inline engine::Vector3 UI_POS{0, 2, 0};
  static inline engine::Vector3 TRUMP_POS{1, -0.5f, 0};
  static inline engine::Vector3 TRUMP_AVATAR_POS{0.5f, -0.3f, 0};
  static inline engine::Vector3 TRUMP_AVATAR_SCALE{0.8f, 0.8f, 0.8f};
  static inline engine::Vector3 EXTENT_POS{10, 0, 0};
  static inline engine::Vector3 ITEM_HEAD_OFFSET{0, 0.5f, 0};
  static inline float DEFAULT_RADIO = 0.5f;
  static inline float DEFAULT_HEIGHT = 2;
  static inline std::string COLOR_SHADER = "_Color";
  static inline std::string PREFAB = "/Prefab/";
  static inline std::string ANIMATION = "/AnimationClip/";
  // Has to be formatted before it is used as a path: with "glow" for {0} it becomes "fx_ui/glow".
  static inline std::string UI_PARTICLE_PATH = "fx_ui/{0}";
  static inline int HEAD_ITEM_MAX = 20;
  static inline float MAX_SKILL_VIBRATE_DURATION = 5;  // seconds
  static inline bool USE_HTTP_CONTINUE = false;
  // Reads packagePath at each call, so a later change of it is seen here, unlike in a constant.
  static std::string GetWebGLAssetBundleRootPath() { return engine::Application::packagePath; }
  static std::string GetWebGLAssetBundleDependentFileRootPath() { return engine::Application::packagePath; }

  /// The places on a model where others can be attached: their names, and the hashes by which they are looked up.
  static constexpr std::string_view E_Bind_Root = "Bind_Root";
  static constexpr std::string_view E_Bind_Hit = "Bind_Hit";
  static constexpr std::string_view E_Bind_L_Hand = "Bind_L_Hand";
  static constexpr std::string_view E_Bind_L_Weapon = "Bind_L_Weapon";
  static constexpr std::string_view E_Bind_R_Hand = "Bind_R_Hand";
  static constexpr std::string_view E_Bind_R_Weapon = "Bind_R_Weapon";
  static constexpr std::string_view E_Bind_L_Foot = "Bind_L_Foot";
  static constexpr std::string_view E_Bind_R_Foot = "Bind_R_Foot";
  static constexpr std::string_view E_Bind_L_Shoulder = "Bind_L_Shoulder";
  static constexpr std::string_view E_Bind_R_Shoulder = "Bind_R_Shoulder";
  static constexpr std::string_view E_Bind_Head_Up = "Bind_Head_Up";
  static constexpr std::string_view E_Bind_Wing = "Bind_Wing";
  static constexpr std::string_view E_Base_Root = "Base_Root";
  static constexpr std::string_view E_Bind_Bullet = "Bind_Bullet";
  static constexpr std::string_view E_Base_Root_Ex = "Base_Root_Ex";
  // The length, 15, is deduced from the list, so a new name has to be added here by hand;
  // declaring its constant is not enough.
  static constexpr std::array E_BindNodeArray{E_Bind_Root,       E_Bind_Hit,        E_Bind_L_Hand,  E_Bind_L_Weapon,
                                              E_Bind_R_Hand,     E_Bind_R_Weapon,   E_Bind_L_Foot,  E_Bind_R_Foot,
                                              E_Bind_L_Shoulder, E_Bind_R_Shoulder, E_Bind_Head_Up, E_Bind_Wing,
                                              E_Base_Root,       E_Bind_Bullet,     E_Base_Root_Ex};
  static constexpr int Bind_Root = NameHash(E_Bind_Root);
  static constexpr int Bind_Hit = NameHash(E_Bind_Hit);
  static constexpr int Bind_L_Hand = NameHash(E_Bind_L_Hand);
  static constexpr int Bind_L_Weapon = NameHash(E_Bind_L_Weapon);
  static constexpr int Bind_R_Hand = NameHash(E_Bind_R_Hand);
  static constexpr int Bind_R_Weapon = NameHash(E_Bind_R_Weapon);
  static constexpr int Bind_L_Foot = NameHash(E_Bind_L_Foot);
  static constexpr int Bind_R_Foot = NameHash(E_Bind_R_Foot);
  static constexpr int Bind_L_Shoulder = NameHash(E_Bind_L_Shoulder);
  static constexpr int Bind_R_Shoulder = NameHash(E_Bind_R_Shoulder);
  static constexpr int Bind_Head_Up = NameHash(E_Bind_Head_Up);
  static constexpr int Bind_Wing = NameHash(E_Bind_Wing);
  static constexpr int Base_Root = NameHash(E_Base_Root);
  static constexpr int Bind_Bullet = NameHash(E_Bind_Bullet);
  static constexpr int Base_Root_Ex = NameHash(E_Base_Root_Ex);
  // Entry i is the hash of entry i of E_BindNodeArray: index 4 is Bind_R_Hand in both. A point
  // added, removed or moved in one array needs the same change in the other, or names and hashes
  // no longer pair up.
  static constexpr std::array BindNodeHashArray{Bind_Root,       Bind_Hit,        Bind_L_Hand,  Bind_L_Weapon,
                                                Bind_R_Hand,     Bind_R_Weapon,   Bind_L_Foot,  Bind_R_Foot,
                                                Bind_L_Shoulder, Bind_R_Shoulder, Bind_Head_Up, Bind_Wing,
                                                Base_Root,       Bind_Bullet,     Base_Root_Ex};
};

}  // namespace Game::Common
