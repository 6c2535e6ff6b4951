-- A question and what the answers do.
local PromptPanel = {}

local kBeside = 149  -- where the answer "yes" lies when there are two

function PromptPanel:OnShow(question, onSure, onCancel)
  self.answers = { sure = onSure, cancel = onCancel }
  self.title.text, self.text.text = Say(question.title), Say(question.text)
  self.sureText.text, self.cancelText.text = Say(question.sure), Say(question.cancel or "")
  self.leaveText.text, self.stayText.text = self.sureText.text, self.cancelText.text
  self.sure:SetActive(not question.leaves)
  self.cancel:SetActive(onCancel ~= nil and not question.leaves)
  self.leave:SetActive(question.leaves == true)
  self.stay:SetActive(question.leaves == true)
  self.sure:SetLocalPositionX(onCancel and kBeside or 0)
end

local function Answer(self, which)
  if not self.answers then return end  -- nobody has read the question yet
  local action = self.answers[which]
  Game.Common.GameUIManager.GetInstance():OpenPanel("tip_prompt_panel", false)
  if action then action() end
end

function PromptPanel:OnClickSure() Answer(self, "sure") end
function PromptPanel:OnClickCancel() Answer(self, "cancel") end
PromptPanel.OnClickLeave, PromptPanel.OnClickStay = PromptPanel.OnClickSure, PromptPanel.OnClickCancel

return PromptPanel
