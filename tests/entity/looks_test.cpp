/*
 * Checks how characters look: swapped, faded and ranked materials, effects on bones or across the
 * screen, visibility, outfits, animations, boss births, shadows and clothes. Most tests write
 * configuration with Row or Run first, then add an entity record and let 0.1 s pass so that its
 * puppet view gets a model. After that they call the character's parts and read the result
 * straight from renderers, transforms, the played names or the log. Several change the global
 * clock, screen size or quality level and put these back themselves, so a new early exit in such a
 * test would leak into the next one.
 */
#include "common/events/client_event_manager.h"
#include "common/settings/layer_define.h"
#include "engine/device/screen.h"
#include "engine/graphics/shader.h"
#include "entity/actor_kinds.h"
#include "entity/attachment.h"
#include "entity/character_animations.h"
#include "entity/character_effects.h"
#include "entity/character_materials.h"
#include "entity/entity_kinds.h"
#include "entity/template_data_manager.h"
#include "entity/view/material_control.h"
#include "entity/view/skinned_model_generator.h"
#include "entity/world_boss_entity.h"
#include "render/effects/follow_target.h"
#include "render/effects/line_wave.h"
#include "render/effects/material_fade.h"
#include "render/effects/particle_manager.h"
#include "render/lighting/projector_shadow.h"
#include "render/lighting/shadow_manager.h"
#include "render/quality/game_quality.h"
#include "tests/entity/puppet.h"

namespace Game::Logic::Entity {
namespace {

using Common::ParticleManager;
using enum ECreatureType;
using enum EMaterialOperationType;

// --- Materials ------------------------------------------------------------------------------------------------

TEST_F(Looks, MaterialsChangeAndComeBack) {
  CharacterEntity& hero = Add(Record(1));
  // The later of two early requests counts: 102 of 255 gives the alpha of 0.4 checked below, where
  // 51 would have given 0.2.
  hero.materials().Switch("Scene/Particle", 51);  // waits for the model
  hero.materials().Switch("Scene/Particle", 102);
  Live(0.1f);
  const engine::Renderer &coat = PuppetOf(hero).Coat(), &hat = PuppetOf(hero).Hat();
  const engine::Material* const copy = coat.sharedMaterial();
  // Cloth is shared by every puppet, so a switch has to work on a copy, and coat and hat each get
  // their own.
  ASSERT_NE(copy, &Puppet::Cloth());
  EXPECT_NE(copy, hat.sharedMaterial());
  EXPECT_EQ(copy->Get<engine::Vector4>("_Color").w, 0.4f);
  // A further switch changes the copy already in place and makes no second one.
  hero.materials().Switch("Scene/Particle", 255);
  EXPECT_EQ(coat.sharedMaterial(), copy);
  // An unknown shader is refused together with its alpha: _Color.w stays at the 1 that 255 gave
  // and does not drop to 0.
  hero.materials().Switch("Scene/NoSuchShader", 0);
  EXPECT_EQ(copy->Get<engine::Vector4>("_Color").w, 1);
  hero.materials().Restore();
  EXPECT_EQ(coat.sharedMaterial(), &Puppet::Cloth());

  engine::Material ice;
  hero.materials().Change("coat", &ice);
  hero.materials().Change("hat", &ice);
  // The puppet has a coat and a hat but no boots; a part that is not there is passed over.
  hero.materials().Change("boots", &ice);
  EXPECT_EQ(coat.sharedMaterial(), &ice);
  // One call takes back the changes of both parts.
  hero.materials().Revert();
  EXPECT_EQ(coat.sharedMaterial(), &Puppet::Cloth());
  EXPECT_EQ(hat.sharedMaterial(), &Puppet::Cloth());

  MaterialFadeData frost;
  frost.matFade = &ice;
  // The fade puts its material beside the coat's own, so the list grows from 1 to 2 until EndFade.
  hero.materials().Fade(&frost, false);
  EXPECT_EQ(coat.sharedMaterials().size(), 2u);
  hero.materials().EndFade();
  EXPECT_EQ(coat.sharedMaterials().size(), 1u);
}

// Three effects overlap on one coat. Whatever the order in which they begin and end, the coat must
// finish with exactly the material list it had before.
TEST_F(Looks, MaterialEffectsEndInAnyOrder) {
  CharacterEntity& hero = Dressed(Record(1));
  engine::Material stone;
  MaterialFadeData frost;
  frost.matFade = &stone;
  frost.totalTime = 999;
  const std::function<void()> begin[] = {
      [&] { hero.materials().Switch("Scene/Particle", 100); },
      [&] { hero.materials().Change("coat", &stone); },
      [&] { hero.materials().Fade(&frost, false); },
  };
  // Stands in the same order as the beginnings, so that number n in the permutation ends effect n
  // - 3.
  const std::function<void()> end[] = {
      [&] { hero.materials().Restore(); },
      [&] { hero.materials().Revert(); },
      [&] { hero.materials().EndFade(); },
  };
  const std::vector<engine::Ptr<engine::Material>> own = PuppetOf(hero).Coat().sharedMaterials();
  // Has to start sorted, because next_permutation reports the end once it wraps round to the
  // sorted order.
  std::array<int, 6> order{0, 1, 2, 3, 4, 5};  // below 3: one begins
  do {
    const auto place = [&](int what) { return std::ranges::find(order, what); };
    // An effect cannot end before it begins. Of the 720 orders this leaves 90; continue still runs
    // the loop condition, so the next order follows.
    if (place(0) > place(3) || place(1) > place(4) || place(2) > place(5)) continue;
    // Flips for each accepted order, so both settings of the fade are met, though each order sees
    // just one of them.
    frost.removeSrcMat = !frost.removeSrcMat;
    for (const int what : order) what < 3 ? begin[what]() : end[what - 3]();
    ASSERT_EQ(PuppetOf(hero).Coat().sharedMaterials(), own) << testing::PrintToString(order);
  } while (std::ranges::next_permutation(order).found);
}

TEST_F(Looks, ANewModelKeepsItsOwnMaterials) {
  CharacterEntity& hero = Dressed(Record(1));
  engine::Material ice;
  hero.materials().Change("coat", &ice);
  // The old model is destroyed while its coat is still changed, so the material remembered for it
  // belongs to a renderer that is gone.
  PuppetOf(hero).CreateInstanceActor();
  engine::Material silk;
  PuppetOf(hero).Coat().SetSharedMaterial(&silk);
  // Must not put the former coat's material on the new one, which would lose the silk.
  hero.materials().Revert();
  // This change has to remember afresh: what comes back is silk, not the cloth of the first model.
  hero.materials().Change("coat", &ice);
  hero.materials().Revert();
  EXPECT_EQ(PuppetOf(hero).Coat().sharedMaterial(), &silk);
}

TEST_F(Looks, OneMaterialEffectAtATimeByItsRank) {
  Puppet& puppet = PuppetOf(Dressed(Record(1)));
  // Takes a control from the class pool and binds it to the puppet; Init comes before any
  // operation.
  const auto control = [&] {
    auto* const made = Common::ClassObjPool<MaterialControl>::Get();
    made->Init(&puppet);
    return made;
  };
  const auto amount = [&] { return puppet.Coat().drawnMaterial(0)->Get<engine::Vector4>("_Amount").x; };
  const auto shines = [&] { return puppet.Coat().drawnMaterial(0)->enabled("_RIM_HIGHLIGHT"); };
  // Runs whole steps of 0.1 s, with one OnUpdate after each frame. The 0.05 taken off absorbs
  // rounding of the summed floats: 0.3 gives exactly three steps, at 0, 0.1 and 0.2.
  const auto pass = [&](MaterialControl& each, float seconds) {
    for (float time = 0; time < seconds - 0.05f; time += 0.1f) Frames(1, 0.1f), each.OnUpdate();
  };
  MaterialControl& looks = *control();
  EXPECT_TRUE(looks.ExecuteMaterialByOpt(HIGHLIGHT, 0, "", 0.2f, false));
  // The operation that is already running is not started a second time.
  EXPECT_FALSE(looks.ExecuteMaterialByOpt(HIGHLIGHT, 1, "", 0, false));
  EXPECT_TRUE(shines());
  pass(looks, 1);
  EXPECT_TRUE(shines());
  // The highlight is still on after 1 s and gone after 1.3 s, and the control then reports NONE,
  // ready for another operation.
  pass(looks, 0.3f);
  EXPECT_FALSE(shines());
  EXPECT_EQ(looks.MaterialOpt(), NONE);

  looks.ExecuteMaterialByOpt(HIGHLIGHT, 1, "", 0, false);
  // The dissolve of the dead ranks above the highlight: it takes over from a running one, and the
  // highlight is then refused.
  EXPECT_TRUE(looks.ExecuteMaterialByOpt(DISSOLVE_DEAD, 1, "", 0, false));
  EXPECT_FALSE(looks.ExecuteMaterialByOpt(HIGHLIGHT, 1, "", 0, false));
  // With the time scale at 0 the frames go on but game time does not, so the operation must
  // neither advance nor take the standstill for its end.
  engine::Clock::timeScale = 0;
  pass(looks, 0.2f);
  engine::Clock::timeScale = 1;
  EXPECT_EQ(looks.MaterialOpt(), DISSOLVE_DEAD) << "a moment of standing still ends nothing";
  pass(looks, 1.5f);
  EXPECT_GT(amount(), 1);
  // Release in the middle of an operation still has to give the coat its shared cloth back.
  looks.Release();
  EXPECT_EQ(puppet.Coat().sharedMaterial(), &Puppet::Cloth());

  MaterialControl& birth = *control();
  birth.ExecuteMaterialByOpt(DISSOLVE_BIRTH, 1, "", 0, false);
  const engine::Shader* const dissolve = puppet.Coat().drawnMaterial(0)->shader.get();
  EXPECT_EQ(dissolve, engine::Shader::Find("Kestrim/Effect/Character/Dissolve"));
  // The amount follows the time: half of a dissolve of 1 s gives 0.5.
  pass(birth, 0.5f);
  EXPECT_NEAR(amount(), 0.5f, 0.01f);
  pass(birth, 0.7f);
  EXPECT_EQ(birth.MaterialOpt(), NONE);
  EXPECT_EQ(puppet.Coat().drawnMaterial(0)->shader.get(), nullptr);  // as the cloth has none

  // A replacement does not block the recovery that undoes it; both are accepted one after the
  // other.
  EXPECT_TRUE(birth.ExecuteMaterialByOpt(REPLACE, 1, "material/painted", 0, false));
  EXPECT_TRUE(birth.ExecuteMaterialByOpt(RECOVERY, 1, "", 0, false));
  // While the view is hidden, the dissolve asked for next is turned down.
  puppet.SetVisible(false);
  EXPECT_FALSE(birth.ExecuteMaterialByOpt(DISSOLVE_DEAD, 1, "", 0, true));
  birth.Release();
}

// --- Effects --------------------------------------------------------------------------------------------------

TEST_F(Looks, EffectsArePlacedAsTheirRowsSay) {
  CharacterEntity& hero = Dressed(Record(1));
  CharacterEntity& foe = Dressed(Record(2, Monster, EFightGroup::DEFENDER));
  // The rows differ in where they attach: attach_on_target 1 means the one who plays the effect
  // and 3 means the target. Mode 1 goes to a bone, 4 above the head and 8 over the full screen.
  Run("require 'GameConfig/Data/ConfEffect' local function Add(id, fields) fields.id = id ConfEffect[id] = fields end "
      "Add('bone', {attatch_mode = 1, stick_bone = 'Bind_Hit', attach_on_target = 1, offset = '0,0,0'}) "
      "Add('full', {attatch_mode = 8, attach_on_target = 1}) "
      "Add('his', {attatch_mode = 1, stick_bone = 'Bind_Hit', attach_on_target = 3}) "
      "Add('over', {attatch_mode = 4, attach_on_target = 1, offset = '0,1,0'})");
  const auto play = [] { return ParticleManager::GetInstance().PreGetParticleInstance(Common::EParticleType::Player); };
  const auto hand = [](const CharacterEntity& who) {
    return PuppetOf(who).GetBoneByNameHash(Common::NameHash("Bind_Hit"), false);
  };

  EXPECT_EQ(hero.effects().Play("nothing"), nullptr);
  engine::Ptr<Common::ParticleInstance> bone = play(), his = play(), full = play(), over = play();
  // The target 2 is handed over, yet the row names the player of the effect, so the hero's own
  // hand carries it.
  hero.effects().Place("bone", bone.get(), 2);
  EXPECT_EQ(bone->transform().parent(), hand(hero));
  hero.effects().Place("his", his.get(), 2);
  EXPECT_EQ(his->transform().parent(), hand(foe));
  // Nobody has the id 99. The effect must not fall back to the hand of the hero.
  hero.effects().Place("his", full.get(), 99);
  EXPECT_NE(full->transform().parent(), hand(hero));

  // 2560 by 1080 is 2.37 to 1, which is 4/3 of 16 to 9, so the effect is widened by that factor
  // while its depth stays 1. The old size is kept to be put back below.
  const int width = std::exchange(engine::Screen::width, 2560), height = std::exchange(engine::Screen::height, 1080);
  hero.effects().Place("full", full.get(), 0);
  EXPECT_NEAR(full->transform().localScale.x, 4 / 3.0f, 0.01f);
  EXPECT_EQ(full->transform().localScale.z, 1);
  // 4 to 3 is narrower than 16 to 9; the width is then left at 1 and not shrunk.
  engine::Screen::width = 1280, engine::Screen::height = 960;
  hero.effects().Place("full", full.get(), 0);
  EXPECT_EQ(full->transform().localScale.x, 1);
  engine::Screen::width = width, engine::Screen::height = height;

  // The head at 2 and the row's offset of 1 add up to 3 above the hero's position.
  hero.headPos = {0, 2, 0};
  hero.effects().Place("over", over.get(), 0);
  EXPECT_NEAR(over->transform().position().y, hero.position.y + 3, 0.01f);
  // A missing child is logged with the id of the entity and otherwise ignored.
  hero.effects().Attach(nullptr, {});
  EXPECT_TRUE(log.Has("AttachChild child is null. entityId:1"));

  entities().RemoveEntity(1);
  EXPECT_FALSE(bone) << "it goes back to its pool with the one that carried it";
}

TEST_F(Looks, ScriptsAttachThingsToABoneByItsNameItsHashOrItsPlace) {
  CharacterEntity& hero = Dressed(Record(1));
  const int hash = Common::NameHash("Bind_Hit");
  // The inner quotes make the first a Lua string; the other two reach the script as plain numbers,
  // so a hash and a place have to be told apart by value.
  for (const std::string& bone : {std::string("'Bind_Hit'"), std::to_string(hash), std::string("1")}) {
    Run("ring = Engine.Scene.Create('ring') Game.Logic.Entity.EntityManager.instance:GetEntity(1):AttachChild(ring, "
        "1, " +
        bone + ", Engine.Vector3(0, 0, 0), nil, false, {id = 'hit'})");
    engine::SceneObject& ring = *engine::Scene::Find("ring");
    EXPECT_EQ(ring.transform().parent(), PuppetOf(hero).GetBoneByNameHash(hash, false)) << bone;
    // The ring stays in the scene, so it gives up its name; otherwise Find could return it again
    // in the next round.
    ring.name = "placed";
  }
}

TEST_F(Looks, WhoFollowsLooksTheSameWayFromTheBeginning) {
  CharacterEntity& hero = Dressed(Record(1));
  auto& wool = engine::Scene::Create("wool").transform();  // before its first frame
  hero.actorInstance()->rootTrans().SetEulerAngles({0, 90, 0});
  // No frame runs between this call and the check, so the turn has to be taken over within the
  // call. Turned by 90 degrees about y, forward points along x.
  FollowTarget::FollowParticle(hero.actorInstance()->rootTrans(), &wool, {}, true);
  EXPECT_GT(wool.forward().x, 0.99f);
}

TEST_F(Looks, ANewAttackEffectReplacesItsLikeOnly) {
  CharacterEntity& hero = Dressed(Record(1));
  const auto attack = [&](const char* name) {
    engine::Ptr<Common::ParticleInstance> effect =
        ParticleManager::GetInstance().GetParticleInstance(name, Common::EParticleType::Player);
    // The id is the same for every attack here, so only the name of the particle can decide which
    // ones are alike.
    hero.effects().PlaceAttack("hit", effect.get(), 0);
    return effect;
  };
  const auto first = attack("hit_lod1"), second = attack("hit_lod1");
  EXPECT_FALSE(first);
  // Another name leaves the second effect alive, yet the newest one is what attack() returns.
  const auto other = attack("heal_lod1");
  EXPECT_TRUE(second);
  EXPECT_EQ(hero.effects().attack(), other);
}

// --- Outfits and showing --------------------------------------------------------------------------------------

TEST_F(Looks, ShowingTellsTheBarsOverHeads) {
  CharacterEntity& hero = Dressed(Record(1));
  std::string heard;
  // Each event adds its letter, so the string compared at the end checks the number and order of
  // the events as well as their kinds.
  const auto listen = [&](Common::GameEventID id, char letter) {
    Common::ClientEventManager::GetInstance().RegisterEvent(
        id, engine::Delegate<const Common::ClientEvent&>(
                [&heard, letter](const Common::ClientEvent&) { heard += letter; }));
  };
  listen(Common::GEAddHeadInfo, 'a');
  listen(Common::GEHideHeadInfo, 'h');
  listen(Common::GEShowHeadInfo, 's');
  hero.Show(EntityShowState::Hide, false);
  hero.Show(EntityShowState::Hide, true);
  EXPECT_FALSE(hero.IsModelShow());
  // In this mode the model counts as shown although the view itself remains invisible; ShowFull
  // makes both true.
  hero.Show(EntityShowState::ShowMode, false);
  EXPECT_TRUE(hero.IsModelShow());
  EXPECT_FALSE(hero.actorInstance()->isVisible());
  hero.Show(EntityShowState::ShowFull, false);
  EXPECT_TRUE(hero.actorInstance()->isVisible());
  EXPECT_EQ(heard, "shaa");
}

TEST_F(Looks, AnOutfitWithoutARowChangesNothing) {
  // Outfit 7 has a row but names no model, 8 names one, and 99 has no row at all.
  Row("ConfHeroOutfit", 7, "model_id = 0");
  Row("ConfHeroOutfit", 8, "model_id = 101");
  PBProto::PBEntity record = Record(1);
  record.hero_id = 5;
  CharacterEntity& hero = Add(record);
  const auto wear = [&](int outfit) {
    hero.ResetCharacterOutfit(outfit);
    return hero.heroOutfitId();
  };
  // Without a row the outfit id keeps its old value of 0. A row is enough for it to be taken, even
  // with model 0, and outfit 0 takes it off again.
  EXPECT_EQ(wear(99), 0);
  EXPECT_EQ(wear(7), 7);
  EXPECT_EQ(wear(8), 8);
  EXPECT_EQ(wear(0), 0);
  EXPECT_EQ(hero.modelId(), 101);
}

TEST_F(Looks, ABuffMayChangeTheAnimationsOfStates) {
  CharacterEntity& hero = Dressed(Record(1));
  // While a replacement is active, a state that it does not list has an empty name, which a script
  // sees as nil.
  hero.animations().Replace(true, {{ID::RUN, "crawl"}});
  EXPECT_EQ(hero.animations().NameOf(ID::STAND_BATTLE), "");
  EXPECT_EQ(hero.animations().NameOf(ID::RUN), "crawl");
  Run("assert(Game.Logic.Entity.EntityManager.instance:GetEntity(1):GetAnimationName(2) == nil)");
  // Ending the replacement also plays the usual animation again, so the hero is not left in the
  // replaced one.
  hero.animations().Replace(false, {});
  EXPECT_EQ(PuppetOf(hero).played.back(), "stand");
}

TEST_F(Looks, ViewsOfAttackersAreKept) {
  Add(Record(1));
  Add(Record(2, Monster, EFightGroup::DEFENDER));
  // The puppet source counts by the cache flag that it is given: one view is to be kept and the
  // other is not.
  entities().RemoveAllEntity();
  EXPECT_EQ(puppets.kept, 1);
  EXPECT_EQ(puppets.destroyed, 1);
}

// --- Kinds ----------------------------------------------------------------------------------------------------

TEST_F(Looks, ABossIsBornWhenEverythingIsThereAndSomebodyAsks) {
  Row("ConfWorldBossMonster", 5, "model_id = 206, fsm = 1, radius = 2, height = 4, birth_effect = {'unknown'}");
  PBProto::PBEntity record = Record(9, WorldBoss, EFightGroup::DEFENDER);
  record.template_id = 5;
  auto& early = dynamic_cast<WorldBossEntity&>(Add(record));
  int born = 0;
  // Both requests come before there is a model. They have to wait, and neither callback may
  // replace the other, so 2 is expected once the model is there.
  early.TryPlayBirthAnimation([&] { ++born; });
  early.TryPlayBirthAnimation([&] { ++born; });
  EXPECT_EQ(born, 0);
  EXPECT_FALSE(early.actorInstance()->isVisible());
  Live(0.1f);
  EXPECT_EQ(born, 2);
  EXPECT_TRUE(early.actorInstance()->isVisible());
  const auto& played = PuppetOf(early).played;
  // Only the last two entries are compared, as the view may have played something earlier.
  EXPECT_EQ(std::vector(played.end() - 2, played.end()), (std::vector<std::string>{"birth", "then stand"}));

  record.entity_id = 10;
  // This boss has its model but nobody has asked yet, so it stays invisible.
  auto& late = dynamic_cast<WorldBossEntity&>(Dressed(record));
  EXPECT_FALSE(late.actorInstance()->isVisible());
  // With everything there the callback runs within the call; no time passes before the check.
  late.TryPlayBirthAnimation([&] { ++born; });
  EXPECT_EQ(born, 3);
}

TEST_F(Looks, NpcsDoWhatTheirFeaturesSay) {
  NPCEntity npc;
  // The or inside EXPECT_FALSE demands that all four are off; by default an NPC shows just its
  // name.
  EXPECT_FALSE(npc.IsCanShowSelectEffect() || npc.IsCanShadow() || npc.IsCanRotation() || npc.IsCanInteractive());
  EXPECT_TRUE(npc.IsCanShowName());
  npc.mFeatureType = EFT_Rotation_Interactive;
  EXPECT_TRUE(npc.IsCanShowSelectEffect() && npc.IsCanRotation() && npc.IsCanInteractive());
  EXPECT_FALSE(npc.IsCanShadow());
}

TEST_F(Looks, HeroesHaveARoundShadowWhereTheDeviceDrawsNoOther) {
  Row("ConfQualityInfo", 2, "shadow_quality = 2");
  // Comes after the row, so that the level set next is read from the new configuration.
  GameQuality::Reset();
  GameQuality::SetQuality(QualityLevelType::Medium);
  engine::SceneObject& ground = engine::Scene::Create("blob");
  engine::Material dark;
  auto& blob = ground.Add<ProjectorShadow>();
  EXPECT_FALSE(blob.enabled());
  blob.mShadowMaterial = &dark;
  ground.layer = Common::LayerDefine::PlayerLayer;
  blob.SetProjectorShadowEnable(true);
  Frames(3);
  const auto* const mesh = engine::Scene::FindComponent<ShadowMesh>();
  ASSERT_TRUE(mesh);
  // One shadow is one square of four corners, and corner 1 lies 0.8 from the middle along both x
  // and z.
  EXPECT_EQ(mesh->mesh->geometry().vertices.size(), 4u);
  EXPECT_EQ(mesh->mesh->geometry().vertices[1].point, (engine::Vector3{0.8f, 0, 0.8f}));
  ground.DestroyNow();
  Frames(1);
  // The mesh outlives the object that cast the shadow and has to be emptied in the next frame.
  EXPECT_TRUE(mesh->mesh->geometry().vertices.empty());

  // Where a hero has one, it follows the quality level.
  CharacterEntity& hero = Dressed(Record(1));
  // Taken if the hero already has one and made under the view if not, so what follows works either
  // way.
  engine::SceneObject& shadow = hero.tran()->Find("OthersShadow")
                                    ? hero.tran()->Find("OthersShadow")->object()
                                    : hero.actorInstance()->object().AddChild("OthersShadow");
  shadow.GetOrAdd<ProjectorShadow>();
  hero.OnBlackShadow("OthersShadow");
  EXPECT_TRUE(shadow.activeSelf());
  hero.SetCurrentStateId(FSM::CharacterStateID::DEATH);
  EXPECT_FALSE(shadow.activeSelf());
  // Setting the quality makes heroes look at their shadows again, which must not bring back that
  // of a dead one.
  GameQuality::SetQuality(QualityLevelType::Medium);
  EXPECT_FALSE(shadow.activeSelf()) << "nobody stands there";
  hero.Relive();
  EXPECT_TRUE(shadow.activeSelf());
  hero.SetCurrentStateId(FSM::CharacterStateID::DEATH);
  // Adding a record whose id is already there renews the same entity, so the reference to the hero
  // and its shadow stays good.
  Add(Record(1));
  EXPECT_TRUE(shadow.activeSelf()) << "the server has sent it anew";
  // Written straight into the current settings, which notifies nobody; the call after it makes the
  // hero read the value. At High the round shadow is switched off.
  GameQualityBase::mCurrentQualityInfo.ShadowQuality = QualityLevelType::High;
  hero.OnBlackShadow("OthersShadow");
  EXPECT_FALSE(shadow.activeSelf());
  GameQuality::Reset();
}

// --- Models by id, and clothes --------------------------------------------------------------------------------

TEST_F(Looks, TemplatesAreListedByAModule) {
  auto& templates = TemplateDataManager::GetInstance();
  templates.InitData("GameConfig/Data/ConfModel");
  EXPECT_EQ(templates.GetNameById(104), "wolf");
  // Id 0 stands for no template and is answered quietly, whereas an unknown id such as 7 is
  // logged.
  EXPECT_EQ(templates.GetTargetModel(0), nullptr);
  EXPECT_EQ(log.Count("tpl not found."), 0);
  EXPECT_EQ(templates.GetTargetModel(7), nullptr);
  EXPECT_TRUE(log.Has("tpl not found.7"));
  // Entering the module in package.preload lets require find it without a script file.
  Run("Few = {keys = {105}} package.preload['Few'] = function() return Few end");
  templates.UpdateTplData("Few");
  // An update replaces the list and does not add to it: 104 is gone. Few holds just the key 105,
  // so the name has to come from elsewhere.
  EXPECT_EQ(templates.GetNameById(104), "");
  EXPECT_EQ(templates.GetNameById(105), "tallow");
}

TEST_F(Looks, ModelsArePutIntoClothesAndOutOfThem) {
  engine::SceneObject& figure = engine::Scene::Create("figure");
  engine::SceneObject& arm = figure.AddChild("arm");
  auto& skin = figure.AddChild("skin").Add<engine::SkinnedRenderer>();
  auto& model = figure.Add<FightObjectBehaviour>();
  model.renderNodeArray = {{"skin", &skin, Common::NameHash("skin")}};
  // The two bone arrays run in parallel: the hash at a place belongs to the transform at the same
  // place.
  model.m_allBoneNameHashArr = {Common::NameHash("arm")};
  model.m_allBoneTransformArr = {&arm.transform()};

  engine::Material wool;
  engine::Mesh knitted;
  AvatarPartSkinnedMeshData sleeve, tail;
  sleeve.mesh = &knitted;
  sleeve.materials = {&wool};
  // The model has an arm but no elbow, so one name is found and one is not.
  sleeve.boneNames = {"elbow", "arm"};
  sleeve.bindNodeName = "skin";
  tail.bindNodeName = "tail";
  AvatarPartData jumper;
  // The tail comes first and has no node to go to; this shows that the results keep the order of
  // the parts, with an empty entry for what could not be put on.
  jumper.skinnedMeshList = {&tail, &sleeve};
  jumper.effectList = {{"hit_lod1", "nowhere"}, {"", "arm"}};
  EXPECT_EQ(SkinnedModelGenerator::AssembleAvatarPart(nullptr, model, 3, false), nullptr);
  const auto worn = SkinnedModelGenerator::AssembleAvatarPart(&jumper, model, 3, false);
  EXPECT_FALSE(worn->skinnedMeshRenderList.at(0));
  EXPECT_EQ(worn->skinnedMeshRenderList.at(1).get(), &skin);
  EXPECT_EQ(worn->effectTemplateObjList.size(), 2u);
  EXPECT_FALSE(worn->effectTemplateObjList[0]);
  EXPECT_EQ(skin.object().layer, 3);
  // A missing bone leaves an empty place and is not dropped, because a mesh refers to its bones by
  // index and the arm must remain number 1.
  EXPECT_FALSE(skin.bones.at(0));
  EXPECT_EQ(skin.bones.at(1).get(), &arm.transform());
  EXPECT_EQ(log.Count("bone can't found.boneName = elbow"), 1);
  EXPECT_EQ(skin.sharedMesh().get(), &knitted);

  SkinnedModelGenerator::DisassembleAvatarPart(*worn);
  // Taking the part off must leave nothing behind on the renderer: it is disabled and has no mesh,
  // no material and no bones.
  EXPECT_FALSE(skin.enabled() || skin.sharedMesh() || skin.sharedMaterial() || !skin.bones.empty());
}

}  // namespace
}  // namespace Game::Logic::Entity
