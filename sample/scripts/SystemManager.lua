-- What the operator's SDK has to tell the player. Global, since the host calls it.

local Dictionary = require "Dictionary"
local Toast = require "ui.Toast"

SystemManager = {}

-- Also when the payment was cancelled, or when its outcome is unknown.
function SystemManager.GooglePayFail()
  Toast.Show(Dictionary.Text("_PAY_FAILED"))
end
