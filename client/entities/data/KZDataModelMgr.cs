using System.Collections.Generic;

namespace KZ;

/// <summary>
/// Owns the data models. Its first use builds the party, and so does the first one after <see cref="KZLocalData.ClearAll"/>.
/// </summary>
public sealed class KZDataModelMgr : SingletonPtr<KZDataModelMgr>
{
    readonly List<IDataModel> lDataModels = [];

    /// <summary>Set before <see cref="OnInit"/>, because loading a member's domains uses it.</summary>
    public KZCharacterDataModel CharacterModel { get; } = new();

    public void AddDataInst(IDataModel pDataModel)
    {
        pDataModel.OnInitData();
        lDataModels.Add(pDataModel);
    }

    protected override void OnInit() => AddDataInst(CharacterModel);
}
