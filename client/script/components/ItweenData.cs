using Engine;

/// <summary>One preset of an <see cref="ITweenLuaHelper"/>.</summary>
public sealed class ItweenData
{
    public float time = 1.5f, from, to = 1;
    public Vector3 target;

    /// <summary>Stored but ignored: every preset runs linearly.</summary>
    public Ease easeType = Ease.Linear;

    public string? name;
    public bool islocal = true;
    public Transform? fromObj, targetObj;
}
