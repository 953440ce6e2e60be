using System;
using System.Runtime.InteropServices;
using Engine;

namespace Services;

// What the game queries about channel and device. What a desktop doesn't have is empty.
sealed partial class HubSdk
{
    public int GetChannelID() => Result(ChannelId);

    public int GetChannelSubID() => Result(SubChannelId);

    public string GetChannelName() => Result(ChannelName);

    public string GetBIName() => Result("lanternfall");

    public string GetDeviceID() => Result(SystemInfo.DeviceId);

    public string GetDeviceModel() => Result(SystemInfo.DeviceModel);

    public string GetDeviceSys() => Result(RuntimeInformation.OSDescription);

    public string GetDeviceSystemMemory() => Result($"{SystemInfo.Memory}");

    public string GetAppUUID() => Result(SystemInfo.DeviceId);

    public bool GetRunningServiceInfo(bool mayRepair)
    {
        Record([mayRepair]);
        return true;
    }

    public int GetLoginErrorCode() => Result(0);

    public string GetLoginErrorString() => Result("");

    public string _GetLoginCertificationInfo() => Result("");

    public string GetDevicePhoneNumber() => Result("");

    public string GetDevicePhoneNumber2() => Result("");

    public string GetAccountPhoneNumber() => Result("");

    public string GetDeviceIP() => Result("127.0.0.1");

    public string GetLanguageString() => Result("zh");

    public string GetLanguageString2() => Result("zh_TW");

    public bool IsTaptapInstalled() => Result(false);

    public int GetCurrentRendererThread() => Result(Environment.CurrentManagedThreadId);

    public void CopyToClipBoard(string? label, string? text)
    {
        Record([label, text]);
        Application.Clipboard = text ?? "";
    }

    public string PasteFromClipBoard() => Result(Application.Clipboard);
}
