using System.Collections.Generic;

namespace KZ;

/// <summary>The objects that a skill performance attaches to one actor.</summary>
public sealed class KZAttachDataPrefabs
{
    public List<KZAttachDataPrefab> attachDataList = [];

    public void SetAttachData(KZAttachDataPrefab[] data)
    {
        attachDataList.Clear();
        attachDataList.AddRange(data);
    }

    public void AddAttachData(KZAttachDataPrefab data) => attachDataList.Add(data);
}
