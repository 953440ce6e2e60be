/*
 * Duplicates object trees and single assets, so that references within a copied tree lead to the
 * copies and those to anything else stay as they are. Build notes each original with its copy in
 * s_pairs and stores the index in the original's CopyNumber, by which CopyOf finds the copy again.
 * The compiled code of SavedCode then calls back into the private helpers here, which MethodFor
 * picks by member type. s_pairs works as a stack: a copy that a hook starts during another one
 * uses the entries above and removes them when done.
 */
using System;
using System.Collections.Generic;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Copies trees and assets: first all objects and components are made and listed beside their originals, then the
/// saved members are copied. On the main thread only.
/// </summary>
static class TreeCopier
{
    struct Pair
    {
        public EngineObject Source, Target;

        /// <summary>Null for scene objects and plain transforms, which are copied directly.</summary>
        public SavedCode? Code;
    }

    static Pair[] s_pairs = new Pair[64];
    /// <summary>
    /// s_depth counts the records being copied inside each other, to stop endless recursion.
    /// </summary>
    static int s_count, s_depth;

    /// <summary>Copies the tree below an object, outside all scenes. Also returns the copy of one object or component in it.</summary>
    public static (SceneObject Root, EngineObject Part) Copy(SceneObject root, EngineObject part)
    {
        var first = s_count;
        try
        {
            var copy = Build(root);
            // Starts only when the whole tree is built, because a member may refer to an object
            // that comes later in it. The pair is taken out by value, as a hook may start a nested
            // copy that replaces the array.
            for (var i = first; i < s_count; i++)
            {
                var pair = s_pairs[i];
                if (pair.Code is not null) CopyMembers(pair.Source, pair.Target, pair.Code);
            }
            return (copy, CopyOf(part));
        }
        finally
        {
            // Also runs after an exception. Clearing lets go of the objects, which the static
            // array would otherwise keep alive.
            s_pairs.AsSpan(first, s_count - first).Clear();
            s_count = first;
        }
    }

    /// <summary>
    /// The asset gets no entry in s_pairs, so a reference to itself still leads to the original.
    /// </summary>
    public static EngineObject Copy(EngineObject asset)
    {
        var code = SavedCode.Of(asset);
        var copy = (EngineObject)code.New();
        copy.LastName = asset.LastName;
        CopyMembers(asset, copy, code);
        (copy as DataAsset)?.Begin();
        return copy;
    }

    /// <summary>
    /// A failing hook is logged and doesn't abort the copy.
    /// </summary>
    public static void AfterLoad(object owner)
    {
        try { ((ISavedHooks)owner).AfterLoad(); }
        catch (Exception e) { Log.Exception(e, Describe(owner)); }
    }

    /// <summary>The method that copies a value of a member's type; null where an assignment is enough.</summary>
    public static MethodInfo? MethodFor(Type type)
    {
        var (name, argument) = Wires.Of(type) switch
        {
            Wire.Curve => (nameof(Curve), null),
            Wire.Reference => (nameof(Reference), type),
            Wire.Record => (type.IsValueType ? nameof(Struct) : nameof(Record), type),
            Wire.List => (type.IsArray ? nameof(Array) : nameof(List), SavedType.ElementOf(type)),
            _ => default,
        };
        if (name is null) return null;
        // Found by name alone, so each of these helpers must stay private, static and without
        // overloads.
        var method = typeof(TreeCopier).GetMethod(name, BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)!;
        return argument is null ? method : method.MakeGenericMethod(argument);
    }

    /// <summary>
    /// Keeps the delegate for each element type, so the reflection runs once per type. Copy is null
    /// for types such as int, where the assignment is enough.
    /// </summary>
    static class Element<T>
    {
        public static readonly Func<T, T>? Copy = MethodFor(typeof(T))?.CreateDelegate<Func<T, T>>();
    }

    /// <summary>
    /// Expects the transform as the first component. Children are built recursively and linked to
    /// their copied parent; the root is linked to none here.
    /// </summary>
    static SceneObject Build(SceneObject source)
    {
        var components = CollectionsMarshal.AsSpan(source.ComponentList);
        var copy = new SceneObject((Transform)Make(components[0]), components.Length);
        copy.TakeOver(source);
        Note(source, copy, null);
        // Filled through a span: the checks of List.Add would cost as much as all the rest.
        CollectionsMarshal.SetCount(copy.ComponentList, components.Length);
        // Taken after SetCount, which may replace the list's array. The loop starts at 1 because
        // the transform was made above.
        var copies = CollectionsMarshal.AsSpan(copy.ComponentList);
        for (var i = 1; i < copies.Length; i++)
        {
            var component = Make(components[i]);
            component.Owner = copy;
            copies[i] = component;
        }
        var children = source.TransformField.ChildList;
        copy.TransformField.ChildList.EnsureCapacity(children.Count);
        foreach (var child in children) Build(child.Owner).TransformField.LinkRaw(copy.TransformField);
        return copy;
    }

    /// <summary>
    /// The exact type is compared, so a class derived from Transform takes the general path and
    /// keeps its own saved members.
    /// </summary>
    static Component Make(Component source)
    {
        // Fast path: every object has a transform, so its fields are copied without the accessors.
        if (source.GetType() == typeof(Transform))
        {
            var transform = new Transform();
            transform.TakeValues(Unsafe.As<Transform>(source));
            Note(source, transform, null);
            return transform;
        }
        var code = SavedCode.Of(source);
        var copy = Unsafe.As<Component>(code.New());
        Note(source, copy, code);
        return copy;
    }

    static void Note(EngineObject source, EngineObject target, SavedCode? code)
    {
        // Written in full because the method Array below hides the class name.
        if (s_count == s_pairs.Length) System.Array.Resize(ref s_pairs, s_count * 2);
        source.CopyNumber = s_count;
        s_pairs[s_count++] = new() { Source = source, Target = target, Code = code };
    }

    /// <summary>The copy of something in the tree that is being copied; anything else is returned as it is.</summary>
    static EngineObject CopyOf(EngineObject target)
    {
        // The number may be left over from an earlier copy, so it counts only if that entry still
        // names this very object.
        var number = target.CopyNumber;
        return number < s_count && ReferenceEquals(s_pairs[number].Source, target) ? s_pairs[number].Target : target;
    }

    /// <summary>
    /// The order matters: the source's hook fills the saved members, they are copied, and the
    /// target's hook rebuilds from them. In a tree, AfterLoad may see references to copies whose
    /// own members aren't filled yet.
    /// </summary>
    static void CopyMembers(object source, object target, SavedCode code)
    {
        if (code.Hooked) BeforeSave(source);
        // The compiled code expects a reference to the variable that holds an object, here the
        // parameters themselves.
        code.Copy(ref Unsafe.As<object, byte>(ref source), ref Unsafe.As<object, byte>(ref target));
        if (code.Hooked) AfterLoad(target);
    }

    static void BeforeSave(object owner)
    {
        try { ((ISavedHooks)owner).BeforeSave(); }
        catch (Exception e) { Log.Exception(e, Describe(owner)); }
    }

    static string Describe(object owner) => owner is Component component ? component.Describe() : owner.GetType().Name;

    static T? Reference<T>(T? target) where T : EngineObject => target is null ? null : Unsafe.As<T>(CopyOf(target));

    static Curve? Curve(Curve? source) => source?.Clone();

    /// <summary>
    /// Makes a copy for each reference, so a record held by two members becomes two. The class
    /// comes from the instance, so a derived record stays one.
    /// </summary>
    static T? Record<T>(T? source) where T : class
    {
        if (source is null) return null;
        s_depth++;
        try
        {
            if (s_depth > Wires.MaxRecordDepth)
            {
                throw new InvalidOperationException(
                    $"{source.GetType()}: records are nested more than {Wires.MaxRecordDepth} deep; does one refer back to itself?");
            }
            var code = SavedCode.Of(source);
            var copy = code.New();
            CopyMembers(source, copy, code);
            return Unsafe.As<T>(copy);
        }
        finally
        {
            s_depth--;
        }
    }

    /// <summary>
    /// Only saved members are carried over. No hooks are called, since SavedType refuses structs
    /// that have them.
    /// </summary>
    static T Struct<T>(T source) where T : struct
    {
        var copy = new T();
        SavedType.Of(typeof(T)).Code.Copy(ref Unsafe.As<T, byte>(ref source), ref Unsafe.As<T, byte>(ref copy));
        return copy;
    }

    static T[]? Array<T>(T[]? source)
    {
        // An empty array can be shared, as it has no elements to change.
        if (source is null || source.Length == 0) return source;
        var copy = new T[source.Length];
        System.Array.Copy(source, copy, copy.Length);
        Elements<T>(copy);
        return copy;
    }

    /// <summary>
    /// Even an empty list is copied, because either one may grow later.
    /// </summary>
    static List<T>? List<T>(List<T>? source)
    {
        if (source is null) return null;
        var copy = new List<T>(source);
        Elements(CollectionsMarshal.AsSpan(copy));
        return copy;
    }

    /// <summary>
    /// Replaces each element in place by its own copy; until then the new collection shares its
    /// records with the source.
    /// </summary>
    static void Elements<T>(Span<T> elements)
    {
        if (Element<T>.Copy is not { } copy) return;
        foreach (ref var element in elements) element = copy(element);
    }
}
