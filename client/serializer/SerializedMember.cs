using System;
using System.Reflection;

namespace Veltra;

/// <summary>A field or property that the serializer stores.</summary>
sealed class SerializedMember(MemberInfo info)
{
    readonly FieldInfo? _field = info as FieldInfo;
    readonly PropertyInfo? _property = info as PropertyInfo;

    /// <summary>Looked up when it is first needed, since a class may have members of its own type.</summary>
    public SerializedType Type => field ??= SerializedType.Of(_field?.FieldType ?? _property!.PropertyType);

    public object? Get(object owner) => _field is null ? _property!.GetValue(owner) : _field.GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (_field is null) _property!.SetValue(owner, value);
        else _field.SetValue(owner, value);
    }
}
