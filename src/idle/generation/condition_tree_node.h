#pragma once

#include <string>

#include "idle/generation/scene_node.h"

namespace Game::Logic::OfflineBattle {

class SceneNodeSet;

/// What grown land must have, such as at least two towers: a comparison, or others joined by and, or and not.
class ConditionTreeNode final : public engine::Component {
 public:
  enum class LogicType { Relation, And, Or, Not };
  enum class RelationType { GT, GE, LT, LE, EQ, NotEq };
  enum class RelationOperandType { Float, NumInSet };

  LogicType logicType = LogicType::Relation;
  RelationType relationType = RelationType::GT;
  RelationOperandType relTypeLeft = RelationOperandType::NumInSet;
  float relLeftFloat = 0;
  engine::Ptr<SceneNodeSet> relLeftSet;  // whose pieces are counted
  float relRightFloat = 0;
  engine::Ptr<ConditionTreeNode> conditionLeft, conditionRight;  // Not has only the right one

  /// `errMsg` keeps the comparison that failed last.
  bool IsTrue(const NodeList& nodeList, std::string& errMsg);
  bool EvalRelation(std::string& errMsg) const;
  float GetLeftOperand() const;
  float GetRightOperand() const { return relRightFloat; }
  /// Pieces and templates are compared by name.
  float GetNumInSet(const NodeList& nodeList) const;

  static void Fields(auto& self, auto&& field) {
    field("logicType", self.logicType);
    field("relationType", self.relationType);
    field("relTypeLeft", self.relTypeLeft);
    field("relLeftFloat", self.relLeftFloat);
    field("relLeftSet", self.relLeftSet);
    field("relRightFloat", self.relRightFloat);
    field("conditionLeft", self.conditionLeft);
    field("conditionRight", self.conditionRight);
  }

 private:
  static bool IsChildTrue(ConditionTreeNode* child, const NodeList& nodeList, std::string& errMsg);

  NodeList pool_;  // that is judged
};

}  // namespace Game::Logic::OfflineBattle
