using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using Engine;

namespace Veltra;

/// <summary>
/// Knows the <see cref="ISerializeRef"/> objects of the save or load that is running by their numbers. An object that was stored without a
/// number is loaded as a default one and is treated as missing from then on.
/// </summary>
public static class SerializeRef
{
    static readonly ConditionalWeakTable<object, object?> _missingRefs = new();
    static Dictionary<int, object>? _loadingObjects;
    static Dictionary<object, int>? _savingObjcts;
    static int _savingObjectId;

    static SerializeRef() => Game.Ended += static () =>
    {
        _missingRefs.Clear();
        InternalSerialize._instantSerializedObjects = null;
    };

    public static bool IsMissing(object? o) => o is null || _missingRefs.TryGetValue(o, out _);

    /// <summary>Notes an object as missing.</summary>
    public static void FreeReference(object? o)
    {
        if (o is not null) _missingRefs.AddOrUpdate(o, null);
    }

    /// <summary>
    /// While one is open, shared objects are numbered. It puts back what was open before, since a callback may save or load another asset.
    /// </summary>
    internal readonly struct Context : IDisposable
    {
        readonly Dictionary<int, object>? _outerLoading = _loadingObjects;
        readonly Dictionary<object, int>? _outerSaving = _savingObjcts;
        readonly int _outerId = _savingObjectId;

        public Context(Serialize.Option option, Type type, object root)
        {
            _loadingObjects = [];
            _savingObjcts = new(ReferenceEqualityComparer.Instance);
            _savingObjectId = 0;
            // Of this root only the members are stored. It gets its number here, so that others can refer back to it.
            if (!option.AnyFlags(Serialize.Option.IncludeThis) && typeof(ISerializeRef).IsAssignableFrom(type) && root is not null)
            {
                _savingObjectId = 1;
                _savingObjcts.Add(root, 1);
                _loadingObjects.Add(1, root);
            }
        }

        public void Dispose()
        {
            _loadingObjects = _outerLoading;
            _savingObjcts = _outerSaving;
            _savingObjectId = _outerId;
        }
    }

    public static class InternalSerialize
    {
        /// <summary>While it is set, it takes the shared objects themselves, and their members aren't stored.</summary>
        internal static List<object>? _instantSerializedObjects;

        /// <summary>Gives the object's number; 0 for none. True when its members have to be stored now.</summary>
        public static bool ShouldSave(object? o, out int id)
        {
            id = 0;
            if (o is null) return false;
            if (_instantSerializedObjects is not null)
            {
                _instantSerializedObjects.Add(o);
                id = _instantSerializedObjects.Count;
                return false;
            }
            if (_savingObjcts is null || IsMissing(o) || _savingObjcts.TryGetValue(o, out id)) return false;
            id = ++_savingObjectId;
            _savingObjcts.Add(o, id);
            return true;
        }

        /// <summary>Gives the object of that number, perhaps a new one. True when its members have to be loaded now.</summary>
        public static bool ShouldLoad(int id, Type type, out object? o)
        {
            o = null;
            if (_instantSerializedObjects is not null)
            {
                if (id > 0 && id <= _instantSerializedObjects.Count) o = _instantSerializedObjects[id - 1];
                return false;
            }
            if (!Log.Assert(_loadingObjects is not null, $"Shared object {id} is asked for while no asset is being loaded")) return false;
            if (_loadingObjects!.TryGetValue(id, out o)) return false;
            o = Activator.CreateInstance(type, nonPublic: true)!;
            if (id == 0)
            {
                FreeReference(o);
                return false;
            }
            _loadingObjects.Add(id, o);
            return true;
        }

        /// <summary>Gives the number to an object that is there already, which is about to be loaded.</summary>
        internal static void Register(int id, object o) => _loadingObjects?.Add(id, o);
    }
}
