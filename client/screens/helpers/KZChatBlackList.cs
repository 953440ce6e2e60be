using System.Collections.Generic;
using System.Text.Json.Serialization;

namespace KZ;

/// <summary>The chat players whom the user has blocked, in the order in which they were added.</summary>
public sealed class KZChatBlackList : KZSerializable<KZChatBlackList>
{
    public List<KZChatBlackListRoleInfo> mBlackList = [];

    [JsonIgnore] public List<KZChatBlackListRoleInfo> BlackList => mBlackList;

    /// <summary>Does nothing when the character is listed already, even under another name.</summary>
    public void AddToBlackList(string characterId, string headIcon, string characterName)
    {
        if (mBlackList.Exists(role => role.id == characterId)) return;
        mBlackList.Add(new() { id = characterId, headIcon = headIcon, name = characterName });
        Save();
    }

    public void RemoveFromBlackList(int index)
    {
        if (index < 0 || index >= mBlackList.Count) return;
        mBlackList.RemoveAt(index);
        Save();
    }

    protected override void OnClear() => mBlackList.Clear();

    public sealed class KZChatBlackListRoleInfo
    {
        /// <summary>The character's id.</summary>
        public string id = "";

        public string name = "", headIcon = "";
    }
}
