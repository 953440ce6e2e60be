namespace KZ;

/// <summary>The rows of a character id; null for an unknown one.</summary>
public static class KZCharacterHelper
{
    public static SDCharacter? GetCharacterAttrByCID(int cid) => SDCharacter.GetElement(cid);

    public static SDCharacterModel? GetCharacterModelByCID(int cid) =>
        GetCharacterAttrByCID(cid) is { } row ? SDCharacterModel.GetElement(row.ModleID) : null;
}
