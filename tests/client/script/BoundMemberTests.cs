/*
 * Compiles the call code of what scripts can reach. TypesIn flattens the nested binding scopes
 * into types, the query finds their public members by reflection, and the overloads of each member
 * that Member.Find returns are compiled, looked up once for reading and once for writing.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Scripting;
using Xunit;

namespace Tests;

/// <summary>The binding against the members of the real types.</summary>
public sealed class BoundMemberTests
{
    [Fact]
    public void EveryMemberCompiles()
    {
        const BindingFlags all = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;
        Type[] types =
        [
            .. TypesIn(BindingList.Globals),
            typeof(Engine.Vector3), typeof(Engine.Quaternion), typeof(Engine.Bounds), typeof(Engine.Collision),
        ];
        // An inherited member is left to its declaring type if that type is listed too. Grouping
        // by declaring type merges what several classes inherit from an unlisted base, while a
        // struct keeps its own entry.
        var members =
            from type in types
            where !type.IsEnum
            from found in type.GetMembers(all)
            where found.DeclaringType == type || !types.Contains(found.DeclaringType)
            group (type, found.Name) by (type.IsValueType ? type : found.DeclaringType, found.Name) into same
            from writes in (bool[])[false, true]
            select (same.Key, Member: Member.Find(same.First().type, same.First().Name, writes));

        var offered = members.Where(one => one.Member is { Kind: not Member.Kinds.Constant }).ToArray();

        // Guards against a query that finds next to nothing and so passes without compiling.
        Assert.True(offered.Length > 1000);
        var failed = offered.AsParallel()
            .Where(one => Record.Exception(() => Array.ForEach(one.Member!.Overloads, overload => overload.Compile())) != null);
        Assert.Empty(failed.Select(one => one.Key));
    }

    static IEnumerable<Type> TypesIn(BindingScope scope) => scope.Lines.SelectMany(line => line switch
    {
        BindingScope inner => TypesIn(inner),
        BindingEntry { Type: { } type } => [type],
        _ => [],
    });
}
