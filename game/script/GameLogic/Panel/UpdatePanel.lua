-- Fetches and installs the newest scripts. The server says in "update.txt" what there is:
--   version = 1.0.1, file = update_1.0.1.zip, md5 = ..., one a line
-- Whatever goes wrong, the game starts with what is installed, and the login screen tells why: it finds that in logText,
-- since the game starts with an interpreter of its own.
local updates = Game.Logic.UpdateManager.GetInstance()
local services = Game.Logic.Service.ServiceManager.GetInstance()
local UpdatePanel = {}

local GEStartUITips = 804

function UpdatePanel:Tell(text)
  self.tips.text = Say(text)
end

--- Tells it on the start-up panel, which shows through, and stays until the login screen is there.
local function TellBehind(text)
  Game.Common.Events.ClientEventManager.GetInstance():PushEvent(GEStartUITips, { text })
end
function UpdatePanel:Close()
  TellBehind(self.tips.text)
  updates:ClosePanel()
end

--- The player can read a notice for a moment.
function UpdatePanel:End(notice)
  updates.logText = notice or ""
  if not notice then return self:Close() end
  self:Tell(notice)
  Util.Later(0.5, function() self:Close() end)
end

function UpdatePanel:OnShow()
  TellBehind("")
  self.progress.object:SetActive(false)
  local list = services.serverZoneList
  if not list or Util.alone then return self:End(Util.alone) end
  Game.Common.Load.AutoLoadManager.GetInstance():StartLoading()  -- what the package lacks
  if list.updateserver == "" then return self:End() end
  self:Tell("Looking for news")
  updates:HttpDownLoadXml(list.updateserver .. "update.txt",
    function(text) self:Compare(list, text) end,
    function() self:Fail(Say("Nobody knows of an update")) end)
end

function UpdatePanel:Compare(list, text)
  local news = {}
  for name, value in text:gmatch("(%w+) *= *([^\r\n]+)") do news[name] = value end
  local readable, version = pcall(Game.Version.Parse, news.version or "?")
  local name = (news.file or ""):match("[^/]+$")
  if not readable or not name then return self:Fail() end
  if version:CompareTo(updates.version) <= 0 then return self:End() end
  if updates:HasFailed((news.md5 or ""):lower()) then return self:Fail() end  -- the game did not start with it
  local folder = LuaCtrl.GetDataRootPath() .. "update/"
  local begun = io.open(folder .. name)
  if begun then begun:close() else FileUtility.ClearDirectory(folder) end  -- of an older update that never came whole
  self:Fetch(list.updateserver .. news.file, folder .. name, news.md5 or "", version)
end

--- `reason` is what the player can do something about; most often there is none.
function UpdatePanel:Fail(reason)
  if not reason or reason == "" then reason = Say("The update did not come") end
  self:End(Say("{0}. You play version {1}.", reason, updates.version:ToString()))
end

function UpdatePanel:Fetch(url, path, md5, version)
  self:Tell(Say("Fetching version {0}", version:ToString()))
  self.progress.object:SetActive(true)
  local function Show(share) self.progress.value = share end
  local function Delete()
    LuaUtil.DeleteFile(path)
    LuaUtil.DeleteFile(path .. ".size")
  end
  updates:HttpDownLoadFile(url, path, path .. ".size",
    function() updates:ConfirmDownload() end,
    Show,
    function()
      if FileUtility.GetMD5(path) ~= md5:upper() then
        Delete()
        return self:Fail()
      end
      self:Tell(Say("Installing version {0}", version:ToString()))
      local function Finish() Delete() self:Finish(version) end
      -- The archive stays: it need not come again once the player has made room.
      local function Fail() self:Fail(Say("There may be too little room for the update")) end
      updates:Unzip(path, Finish, Show, Fail)
    end,
    function(reason) self:Fail(reason) end)
end

function UpdatePanel:Finish(version)
  updates.version = version
  updates:SaveVersionToSD(version)
  updates.isUpdated = true
  self:End()
end

return UpdatePanel
