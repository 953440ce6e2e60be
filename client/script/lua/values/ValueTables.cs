/*
 * Converts small engine structs to Lua tables and back, and recognises such a table by the address
 * of its metatable. The list of kinds is static and shared by all states, while each instance
 * holds one state's registry references, matched to the kinds by their Number. The constructor
 * stores the field names; Link must run after the base scripts have defined their globals and
 * before a value is pushed. After that a kind's Fit checks the metatable, Take reads the fields
 * and Push builds a new table.
 */
using System;
using System.Linq;
using System.Text;
using Engine;
using static Scripting.LuaApi;

namespace Scripting;

/// <summary>
/// The small structs that are plain tables in Lua, copied by value. The global named after a struct is the metatable of its values.
/// </summary>
sealed unsafe class ValueTables
{
    /// <summary>
    /// For Floats the names must follow the struct's memory layout; for Mixed the numbers passed to
    /// Get and Set are positions in the name list. Changing the order of names therefore changes
    /// which data is read.
    /// </summary>
    static readonly IKind[] s_kinds =
    [
        new Floats<Vector3>("x", "y", "z"),
        new Floats<Vector2>("x", "y"),
        new Floats<Color>("r", "g", "b", "a"),
        new Floats<Quaternion>("x", "y", "z", "w"),
        new Floats<Vector4>("x", "y", "z", "w"),
        new Mixed<Bounds>(["center", "extents"],
            static t => new() { center = t.Get<Vector3>(0), extents = t.Get<Vector3>(1) },
            static (t, v) => t.Set(0, v.center).Set(1, v.extents)),
        new Mixed<Ray>(["origin", "direction"],
            static t => new() { origin = t.Get<Vector3>(0), direction = t.Get<Vector3>(1) },
            static (t, v) => t.Set(0, v.origin).Set(1, v.direction)),
        new Mixed<Plane>(["normal", "distance"],
            static t => new() { normal = t.Get<Vector3>(0), distance = t.Get<float>(1) },
            static (t, v) => t.Set(0, v.normal).Set(1, v.distance)),
        new Mixed<LayerMask>(["value"],
            static t => new(t.Get<int>(0)),
            static (t, v) => t.Set(0, v.value)),
        new Mixed<RayHit>(["Collider", "Point", "Normal", "Distance"],
            static t => new(t.Get<Collider>(0), t.Get<Vector3>(1), t.Get<Vector3>(2), t.Get<float>(3)),
            static (t, v) => t.Set(0, v.Collider).Set(1, v.Point).Set(2, v.Normal).Set(3, v.Distance)),
        new Mixed<Pointer>(["Id", "Position", "Phase"],
            static t => new(t.Get<int>(0), t.Get<Vector2>(1), t.Get<PointerPhase>(2)),
            static (t, v) => t.Set(0, v.Id).Set(1, v.Position).Set(2, v.Phase)),
    ];

    /// <summary>
    /// A struct's data in one state: its metatable and its field names, cached in the registry so that no string has to be created per
    /// call.
    /// </summary>
    sealed class Linked(int[] keys)
    {
        /// <summary>
        /// Registry references to the field names, in the order of the kind's Fields.
        /// </summary>
        public readonly int[] Keys = keys;
        public int Metatable;
        /// <summary>
        /// MetatableAt returns 0 for a value without a metatable, so an unlinked kind starts at -1;
        /// with 0, such a value would match it.
        /// </summary>
        public nint Address = -1;
    }

    readonly Linked[] _linked;

    static ValueTables()
    {
        // The position in the list becomes the index into each state's _linked.
        for (var i = 0; i < s_kinds.Length; i++) s_kinds[i].Number = i;
    }

    public ValueTables(LuaStack stack)
    {
        _linked = Array.ConvertAll(s_kinds, kind => new Linked(Array.ConvertAll(kind.Fields, KeepName)));

        int KeepName(string name)
        {
            // luaL_ref pops the string that was just pushed and returns its reference, so the
            // stack ends as it began.
            stack.PushText(name);
            return luaL_ref(stack.L, Registry);
        }
    }

    public static Crossing? CrossingOf(Type type) => (Crossing?)Array.Find(s_kinds, kind => kind.Type == type);

    public static Type TypeNamed(string name) => s_kinds.First(kind => kind.Type.Name == name).Type;

    /// <summary>Picks up the metatables that the base scripts have defined.</summary>
    public void Link(LuaStack stack)
    {
        // Each round leaves the stack balanced: RawGet pushes one value, a non-table is replaced
        // by a new table, and the final RawSet pops the table while storing it as the global. For
        // a global that was already a table this stores the same table again.
        foreach (var kind in s_kinds)
        {
            if (stack.RawGet(Globals, Encoding.UTF8.GetBytes(kind.Type.Name)) != LuaType.Table)
            {
                stack.Pop();
                stack.NewTable();
            }
            var linked = _linked[kind.Number];
            // The registry reference also keeps the metatable from being collected, so the address
            // noted next stays valid even if a script overwrites the global.
            linked.Metatable = stack.Keep(-1);
            linked.Address = stack.AddressAt(-1);
            stack.RawSet(Globals, Encoding.UTF8.GetBytes(kind.Type.Name));
        }
    }

    /// <summary>The crossing of the value at that stack index; null when it is none of these structs.</summary>
    public Crossing? KindAt(LuaStack stack, int index)
    {
        // Address 0 means no table or no metatable, and ends the search before it starts.
        var address = MetatableAt(stack, index);
        for (var i = 0; address != 0 && i < _linked.Length; i++)
            if (_linked[i].Address == address) return (Crossing)s_kinds[i];
        return null;
    }

    static nint MetatableAt(LuaStack stack, int index)
    {
        // lua_getmetatable pushes nothing when it returns 0, so only the path below has something
        // to pop.
        if (stack.TypeAt(index) != LuaType.Table || lua_getmetatable(stack.L, index) == 0) return 0;
        var address = stack.AddressAt(-1);
        stack.Pop();
        return address;
    }

    interface IKind
    {
        Type Type { get; }
        string[] Fields { get; }
        int Number { get; set; }
    }

    abstract class Kind<T>(string[] fields) : Crossing<T>, IKind
    {
        public Type Type => typeof(T);
        public string[] Fields => fields;
        public int Number { get; set; }

        /// <summary>
        /// Looks at the metatable alone. A table with the right metatable but a missing or wrong
        /// field fits, and fails later in Take.
        /// </summary>
        public sealed override int Fit(LuaStack stack, int index) => MetatableAt(stack, index) == In(stack).Address ? 0 : Misfit;

        protected Linked In(LuaStack stack) => stack.State.Values._linked[Number];

        protected Linked PushEmpty(LuaStack stack)
        {
            var linked = In(stack);
            // Metatable stays 0 until Link has run; a table without its metatable would not be
            // recognised when it came back.
            if (linked.Metatable == 0) throw new InvalidOperationException($"A {Expected} can't reach a Lua state before its start step");
            stack.NewTable(0, fields.Length);
            stack.PushKept(linked.Metatable);
            lua_setmetatable(stack.L, -2);
            return linked;
        }

        /// <summary>
        /// Names the type of the value on top of the stack, so callers must throw before they pop
        /// the offending field.
        /// </summary>
        public InvalidCastException BadField(LuaStack stack, int field, string expected) =>
            new($"{Expected}.{fields[field]}: {expected} expected, got {stack.KindAt(-1)}");
    }

    /// <summary>A struct that consists only of floats, laid out in the order of the given names.</summary>
    sealed class Floats<T>(params string[] fields) : Kind<T>(fields) where T : unmanaged
    {
        /// <summary>
        /// The index must be absolute, because the values read pile up on the stack. For a Vector3
        /// each raw read replaces the pushed name by its value, so three values lie there after the
        /// loop and are popped together.
        /// </summary>
        public override T Take(LuaStack stack, int index)
        {
            var keys = In(stack).Keys;
            T value = default;
            for (var i = 0; i < keys.Length; i++)
            {
                int isNumber;
                stack.PushKept(keys[i]);
                lua_rawget(stack.L, index);
                ((float*)&value)[i] = (float)lua_tonumberx(stack.L, -1, &isNumber);
                // lua_tonumberx also converts numeric strings, so a field "1.5" is accepted; nil
                // or a table is refused here.
                if (isNumber == 0) throw BadField(stack, i, "number");
            }
            stack.Pop(keys.Length);
            return value;
        }

        public override void Push(LuaStack stack, T value)
        {
            var keys = PushEmpty(stack).Keys;
            for (var i = 0; i < keys.Length; i++)
            {
                // With the name and the number pushed, the new table lies at -3; the raw set pops
                // both and leaves it on top for the next field.
                stack.PushKept(keys[i]);
                stack.Push(((float*)&value)[i]);
                lua_rawset(stack.L, -3);
            }
        }
    }

    /// <summary>
    /// For structs whose fields have differing types: each field goes through the crossing of its
    /// own type, so a Ray nests two Vector3 tables.
    /// </summary>
    sealed class Mixed<T>(string[] fields, Func<Mixed<T>.Table, T> read, Action<Mixed<T>.Table, T> write) : Kind<T>(fields)
    {
        public override T Take(LuaStack stack, int index) => read(new(this, stack, index));

        public override void Push(LuaStack stack, T value)
        {
            PushEmpty(stack);
            // stack.Top is the absolute index of the new table, which stays valid while Set pushes
            // above it.
            write(new(this, stack, stack.Top), value);
        }

        public readonly struct Table(Mixed<T> kind, LuaStack stack, int index)
        {
            public TField Get<TField>(int field)
            {
                stack.PushKept(kind.In(stack).Keys[field]);
                lua_rawget(stack.L, index);
                var crossing = Crossing<TField>.Instance;
                var top = stack.Top;
                // Fit is tested before Take, so that a wrong value is reported under its field's
                // name.
                if (crossing.Fit(stack, top) < 0) throw kind.BadField(stack, field, crossing.Expected);
                var value = crossing.Take(stack, top);
                stack.Pop();
                return value;
            }

            public Table Set<TField>(int field, TField value)
            {
                stack.PushKept(kind.In(stack).Keys[field]);
                stack.Push(value);
                lua_rawset(stack.L, index);
                // Returning the table lets the write functions chain their fields in one
                // expression.
                return this;
            }
        }
    }
}
