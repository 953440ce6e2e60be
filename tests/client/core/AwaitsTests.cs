/*
 * Fails once a type that an AwaitsAttribute names exists in the attribute's assembly, and lists
 * the waiting work.
 */
using System;
using System.Linq;
using System.Reflection;
using KZ;
using Xunit;

namespace Tests;

public class AwaitsTests
{
    [Fact]
    public void Nothing_awaits_a_class_that_has_come()
    {
        const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        var types = typeof(AwaitsAttribute).Assembly.GetTypes();
        // Generic types carry their parameter count after a backtick, which is cut off so that a
        // mark can use the plain name.
        var names = types.Select(type => type.Name.Split('`')[0]).ToHashSet();
        // Nested types are dropped as members because GetTypes lists them already.
        string[] due =
        [
            .. from type in types
               from member in type.GetMembers(Own).Where(member => member is not Type).Prepend(type)
               from mark in member.GetCustomAttributes<AwaitsAttribute>()
               where names.Contains(mark.TypeName)
               select $"{mark.TypeName} is there. {type.Name}.{member.Name}: {mark.Work}",
        ];
        Assert.True(due.Length == 0, string.Join('\n', due));
    }
}
