/*
 * Checks the strength calculation from the side of the scripts: one Lua chunk builds attribute
 * sets, fills and changes them, and compares the results with values worked out by hand. Single
 * heroes, loose attributes and a whole list of heroes are covered. The assertions follow one
 * another on the same objects, so a step that is changed or moved also shifts the numbers expected
 * after it.
 */
#include "tests/local_service/fixture.h"

namespace Game::LocalService {
namespace {

TEST_F(LocalFight, AScriptAsksForAHerosStrength) {
  Start();
  // Attributes 31 to 34 are the parts of attack: 100, 0.5, 20 and 0.1 give (20 + 100 * 1.5) * 1.1
  // = 187, and with the percent part at 1.0 it is (20 + 100 * 2) * 1.1 = 242. In the hero list a
  // key of 11.9 counts as 11. An unknown attribute name must raise an error, hence the pcall.
  Run(R"(
    local near = function(value, wanted) assert(math.abs(value - wanted) < 0.01, value .. " is not " .. wanted) end
    local Attr, Adapter = Game.LocalService.CFormulaAttr, Game.LocalService.CFormulaAdapter

    -- Brannor at level 10 and stage 2: 1.2 * (900 + 85 * 10) hit points, a tenth more by his passive skill
    local brannor = Attr()
    brannor:Init(1001, 10, 2, 0, true)
    near(brannor.maxHp, 2100 * 1.1)
    near(brannor.attack, 1.15 * 130)
    near(brannor.defence, 1.15 * 110)
    near(brannor.gs, 0.15 * 2310 + 0.975 * 149.5 + 1.2 * 126.5)
    brannor:Init(1001, 10, 2, 2, false)  -- an altar instead
    near(brannor.maxHp, 2100 * 1.25)

    -- (overall fixed + fixed * (1 + percent)) * (1 + overall percent)
    local set = Attr()
    assert(set.attack == 0 and set.gs == 0)
    for part, value in ipairs {100, 0.5, 20, 0.1} do set:SetAttr(30 + part, value, 1) end
    near(set.attack, 187)
    local Layer = Game.LocalService.EAttrDataType
    near(set:GetAttr(PBProto.EPropertyType.PROPERTY_ATTACK_FIXED, Layer.ATTR_TYPE_BASE), 187)
    near(set:GetAttr(30, Layer.ATTR_TYPE_ALL), 187)
    assert(set:GetAttr(30, 2) == 0 and set:GetBodyAttr(30) == 100)
    assert(set:GetAttr(2147483647, 1) == 0)
    set:AddAttr(31, 50, 2)  -- without a fighter there is no such layer
    near(set.attack, 187)
    set:ScaleAttr(30, 5)  -- no component
    near(set.attack, 187)
    set:ScaleAttr(32, 0.5)
    near(set.attack, 242)
    set:Clear()
    set:InitAttr({{att = 31, num = 3}, {type = 11, value = 7}}, 1)
    near(set.attack, 3)
    near(set.maxHp, 7)
    local capability = PBProto.Capability()
    capability.type, capability.value = 11, 9
    set:InitAttr({capability}, 1)
    near(set.maxHp, 9)
    set:EnhanceAttr({{att = 31, scale_num = 4}})
    near(set.attack, 7)
    set.rage = -5
    assert(set.rage == 0 and set.maxRage == 0)
    set:Init(1001, 1, 1, 0, false)
    set.rage = 1000
    assert(set.rage == 100 and set.character == nil and set.x1 == 0)

    local list = Adapter.CalHeroListGs({"PROPERTY_ATTACK_FIXED", "PROPERTY_HP_FIXED"},
      {[0] = {1001, 10, 2, 0, 1}, [7] = {1002, 1, 1, 0, 0}}, {1}, {[7] = {{31, 10}, {11.9, 100}}})
    near(list[1][0], 149.5 * 1.2)  -- strengthened as an elite
    near(list[1][1], 2100 * 1.6)
    near(list[2][0], 131)
    near(list[2][1], 752)
    assert(not pcall(Adapter.GetAttrTypeList, {"PROPERTY_CHARM"}))
  )");
}

}  // namespace
}  // namespace Game::LocalService
