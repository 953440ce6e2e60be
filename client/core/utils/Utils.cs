using System;
using System.Collections.Generic;
using System.Text;
using Engine;

namespace KZ;

/// <summary>The scripts' general toolbox, and a few helpers of the client's own code. For the main thread.</summary>
public static partial class Utils
{
    public const string UNQIUE_DEVICE_KEY = "a2V5IG9mIHRoaXMgZGV2aWNl==";

    const int BeforeFirstId = 10_000, BeforeLastId = 1_000_000;
    const uint HashSeed = 0xEE6B27EB;

    static State s_state = new();

    static Utils() => Game.Ended += static () => s_state = new();

    /// <summary>Texts that the scripts keep for the length of the run.</summary>
    public static Dictionary<string, string> prefDic { get => s_state.prefDic; set => s_state.prefDic = value; }

    /// <summary>Instance ids of characters, entities and effects: from 10001 to 1000001, then from the start again.</summary>
    public static int GenerateNextID()
    {
        if (s_state._sNextId > BeforeLastId) s_state._sNextId = BeforeFirstId;
        return ++s_state._sNextId;
    }

    /// <summary>Makes later ids greater than this one, which a saved object from an earlier run still has.</summary>
    internal static void SkipIDsUpTo(int id) => s_state._sNextId = Math.Max(s_state._sNextId, id);

    /// <param name="isSetTransform">Gives the copy the original's parent, keeping the copy's world position.</param>
    public static SceneObject CloneGameObject(SceneObject go, bool isSetTransform)
    {
        var copy = SceneObject.Copy(go);
        if (isSetTransform) copy.Transform.Parent = go.Transform.Parent;
        return copy;
    }

    public static bool IsFloatZero(float ft) => ft is >= -0.00001f and <= 0.00001f;

    public static int SetBitMask(int v, int idx) => v | (1 << idx);

    public static bool TestBitMask(int v, int idx) => (v & (1 << idx)) != 0;

    public static int SetEnumBitStatus(int total, int nValue) => total | nValue;

    public static bool TestEnumBitStatus(int totalValue, int value) => (totalValue & value) == value;

    public static string GetCurrentTimeString(string? helperStr) => $"{DateTime.Now:d/M/yyyy HH:mm:ss.fff} {helperStr}";

    public static long GetTimeStamp() => ConvertHelper.GetUtcNowTimestamp();

    public static uint GetHashCode(object o) => (uint)o.GetHashCode();

    /// <summary>The same in every run and on every device.</summary>
    public static uint GetHashCode(string key) => Murmur3.Hash(Encoding.UTF8.GetBytes(key), HashSeed);

    public static void SetSensitivedString(string?[] SentiWordsArr) => StringSearchWarp.GetInstance().SetSensitiveArr(SentiWordsArr);

    /// <summary>Removes the spaces, which could hide a word, and masks the listed words.</summary>
    public static string GetSensitivedString(string str) =>
        StringSearchWarp.GetInstance().GetSensitivedString(str.Trim().Replace(" ", ""));

    /// <summary>Loaded on first use, then kept for the run.</summary>
    public static KZChatBlackList GetChatBlackList() => s_state.s_ChatBlackList ??= KZChatBlackList.Load("ChatBlackList");

    public static List<KZChatBlackList.KZChatBlackListRoleInfo> GetBlackListInfoList() => GetChatBlackList().BlackList;

    public static void AddToChatBlackList(string characterId, string headIcon, string characterName) =>
        GetChatBlackList().AddToBlackList(characterId, headIcon, characterName);

    public static void RemoveFromBlackList(int index) => GetChatBlackList().RemoveFromBlackList(index);

    public static int GetResourceInfoVersion() => KZNetWorkContext.resourceInfoVersion;

    public static List<KZAnnouncement>? GetAnnouncementList() => KZNetWorkContext.operationAnnouncementList;

    public static List<KZGameAnnouncement>? GetGameAnnouncementList() => KZNetWorkContext.gameAnnouncementList;

    public static List<string>? GetShareChannels() => KZNetWorkContext.shareChannels;

    public static string GetAddressPrefix() => HUServerAddress.GetAddressPrefix(0);

    sealed class State
    {
        public Dictionary<string, string> prefDic = [];
        public int _sNextId = BeforeFirstId;
        public bool _sLiveOpen;
        public KZLocalId? s_pLocal;
        public KZChatBlackList? s_ChatBlackList;
    }
}
