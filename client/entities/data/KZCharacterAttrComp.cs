using System.Collections.Generic;

namespace KZ;

/// <summary>The contributions to one attribute. The first one is its base.</summary>
public sealed class KZCharacterAttrComp
{
    public List<KZCharacterAttr> lAttrs { get; } = [];

    public float GetCompAttrValue()
    {
        float sum = 0;
        foreach (var attr in lAttrs) sum += attr.AttrValue;
        return sum;
    }

    /// <summary>The value of the first fixed contribution; 0 without one.</summary>
    public float GetFixedAttrValue() => lAttrs.Find(static attr => attr.AttrKind == KZCharacterAttrKind.FIXED_TYPE)?.AttrValue ?? 0;

    /// <param name="isForce">Has no effect.</param>
    public void RemoveAttr(KZCharacterAttr attr, bool isForce = false) => lAttrs.Remove(attr);
}
