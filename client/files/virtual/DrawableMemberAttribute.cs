using System;

namespace Veltra.Attributes;

/// <summary>Gives a member the label under which editing tools show it. The game doesn't read it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class DrawableMemberAttribute(string labelName = "") : Attribute
{
    public readonly string m_labelName = labelName;
}
