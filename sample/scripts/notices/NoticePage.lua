-- The script cell that shows a whole notice. Its list takes it back for each other notice, which also ends a download.

local Class = require "Class"

local NoticePage = Class()

function NoticePage:UpdateView()
  local elements, data = self.elements, self.data
  elements.head.Text = data.notice.head or ""
  elements.content.Text = data.notice.content or ""
  elements.signature.Text = data.signature
  elements.room.Object:SetActive(data.picture ~= "")
  if data.picture ~= "" then elements.downloader:DownloadSprite(data.picture, elements.picture, function() self:ShowPicture() end) end
end

-- One of another shape gets the height that it needs.
function NoticePage:ShowPicture()
  local elements = self.elements
  self.sprite = elements.picture.Sprite
  local size, width = self.sprite.Rect, self.gameObject.Transform.Parent.Rect.width
  elements.room.PreferredHeight = width * size.height / size.width
  elements.picture.Object:SetActive(true)
end

-- A downloaded picture belongs to no bundle, so nothing else frees it.
function NoticePage:ClearResource()
  if not self.sprite then return end
  if Exists(self.elements.picture) then self.elements.picture.Object:SetActive(false) end
  Engine.SceneObject.Destroy(self.sprite.Texture)
  Engine.SceneObject.Destroy(self.sprite)
  self.sprite = nil
end

return NoticePage
