/*
 * Judges a list of pieces by a tree of conditions. IsTrue hands the same list and message down
 * through the children until it reaches comparisons, which weigh a fixed number or a count of
 * pieces against a number. A comparison that fails writes its values into the message.
 */
#include "idle/generation/condition_tree_node.h"

#include <algorithm>

#include "core/parse.h"
#include "engine/scene/scene_object.h"
#include "idle/generation/scene_node_set.h"

namespace Game::Logic::OfflineBattle {

bool ConditionTreeNode::IsTrue(const NodeList& nodeList, std::string& errMsg) {
  // Has to come before the switch: EvalRelation is not given the list and counts in pool_.
  pool_ = nodeList;
  const auto isTrue = [&](const engine::Ptr<ConditionTreeNode>& child) {
    return IsChildTrue(child.get(), nodeList, errMsg);
  };
  switch (logicType) {
    case LogicType::Relation:
      return EvalRelation(errMsg);
    case LogicType::And:
      return isTrue(conditionLeft) && isTrue(conditionRight);
    case LogicType::Or:
      // When the left side fails and the right one holds, the result is true although errMsg is
      // filled, so go by the result and not by the message.
      return isTrue(conditionLeft) || isTrue(conditionRight);
    case LogicType::Not:
      // A missing child must not be negated, or an unfinished Not would hold. It takes the plain
      // path instead, which reports the gap and gives false.
      return conditionRight ? !isTrue(conditionRight) : isTrue(conditionRight);
  }
  return true;
}
bool ConditionTreeNode::IsChildTrue(ConditionTreeNode* child, const NodeList& nodeList, std::string& errMsg) {
  if (child) return child->IsTrue(nodeList, errMsg);
  errMsg = "a part of the condition is missing";
  return false;
}

bool ConditionTreeNode::EvalRelation(std::string& errMsg) const {
  if (relTypeLeft == RelationOperandType::NumInSet && !relLeftSet) {
    errMsg = "the set to count is missing";
    return false;
  }
  const float left = GetLeftOperand(), right = GetRightOperand();
  // Indexed by RelationType, so this order, the enum's and that of kRelations must stay the same.
  const bool results[] = {left > right, left >= right, left < right, left <= right, left == right, left != right};
  const auto type = static_cast<std::size_t>(relationType);
  if (type < std::size(results) && results[type]) return true;

  constexpr const char* kRelations[] = {">", ">=", "<", "<=", "==", "!="};
  constexpr const char* kOperands[] = {"Float", "Num in set"};
  const auto operand = static_cast<std::size_t>(relTypeLeft);
  errMsg = operand < std::size(kOperands) ? kOperands[operand] : "";
  errMsg += "=" + core::NumberText(left) + " " + (type < std::size(kRelations) ? kRelations[type] : "?") + " " +
            core::NumberText(right);
  return false;
}

float ConditionTreeNode::GetLeftOperand() const {
  switch (relTypeLeft) {
    case RelationOperandType::Float:
      return relLeftFloat;
    case RelationOperandType::NumInSet:
      return GetNumInSet(pool_);
  }
  return 0;
}
float ConditionTreeNode::GetNumInSet(const NodeList& nodeList) const {
  if (!relLeftSet) return 0;
  return static_cast<float>(std::ranges::count_if(nodeList, [this](const auto& node) {
    // A piece counts once, even if several templates in the set share its name.
    return node && std::ranges::any_of(relLeftSet->items, [&](const auto& tmpl) {
             return tmpl && tmpl->object().name == node->object().name;
           });
  }));
}

}  // namespace Game::Logic::OfflineBattle
