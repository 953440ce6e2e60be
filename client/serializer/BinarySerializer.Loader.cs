/*
 * Rebuilds an object from bytes, led by the member lists of SerializedType. Load skips the version
 * and reads the root either as a full value or as bare members. ReadValue then settles the type
 * from a mark, ReadContent picks the reader for its kind, and that one calls ReadValue again for
 * members and elements. No names are read, so the members and their order must match those that
 * were saved. Depth and element count are kept for the whole run and limit it. Shared objects are
 * tracked in SerializeRef, whose context the caller opens first.
 */
using System;
using System.Collections;
using System.IO;
using System.Linq;
using System.Text;
using Engine;

namespace Veltra;

public static partial class BinarySerializer
{
    /// <summary>
    /// Reads what a <see cref="Saver"/> has written. For damaged bytes it logs a line and returns false, or throws, and leaves the target
    /// half filled.
    /// </summary>
    public sealed class Loader
    {
        readonly Serialize.Option _option;
        readonly IObjectContainer _container;
        readonly BinaryReader _reader;
        readonly bool _isReady;
        int _depth;
        long _elementCount;

        public Loader(Serialize.Option option, IObjectContainer container, byte[] bytes, Encoding encoding)
        {
            _option = option;
            _container = container;
            // A failed check only shows in Load, which then returns false. The empty array below
            // lets the reader be built even from null.
            _isReady = Log.Assert(bytes is { Length: > 0 } && container is not null, "A loader needs bytes and a container");
            _reader = new(new MemoryStream(bytes ?? [], writable: false), encoding);
        }

        long Position => _reader.BaseStream.Position;
        long Length => _reader.BaseStream.Length;

        public bool Load(Type type, object o)
        {
            if (!Log.Assert(type is not null && o is not null, "A type and an object are needed to load") || !_isReady) return false;
            // An exception skips the decrements of the depth, so a new run has to start from zero.
            _depth = 0;
            _elementCount = 0;
            try
            {
                _reader.ReadUInt32(); // The version. There is only one yet.
                if (_option.AnyFlags(Serialize.Option.IncludeThis)) ReadRoot(SerializedType.Of(type!), o!);
                else ReadObject(o!, SerializedType.Of(type!));
                return true;
            }
            catch (SerializerException e)
            {
                // Only the loader's own exception ends here. Others, such as EndOfStreamException,
                // go on to the caller.
                Develop.LogError(e.Message);
                return false;
            }
        }

        void ReadRoot(SerializedType type, object target)
        {
            // The target itself comes back only if the stored type is exactly its own. After a
            // null or another type the caller's object would stay unfilled, hence the exception.
            if (!ReferenceEquals(ReadValue(type, target), target))
                throw new SerializerException($"Binary Reading can't fill the given object : {target.GetType()} Position : {Position}");
        }

        /// <summary>
        /// Nested structures go straight to ReadMembers and get no hooks. If a member throws, the
        /// two hooks after the members don't run.
        /// </summary>
        object ReadObject(object target, SerializedType type)
        {
            (target as ISerializationCallback)?.OnBeforeDeserialize();
            ReadMembers(target, type);
            (target as ISerializationCallback)?.OnAfterDeserialize();
            (target as ISavedHooks)?.AfterLoad();
            return target;
        }

        /// <summary>
        /// A structure arrives boxed. The values are set in that box, which is returned so that the
        /// caller can store it in turn.
        /// </summary>
        object? ReadMembers(object? owner, SerializedType type)
        {
            foreach (var member in type.Members) member.Set(owner!, ReadValue(member.Type));
            return owner;
        }

        /// <param name="target">The object to be filled. Without one, or when another type was stored, a new one is made.</param>
        object? ReadValue(SerializedType type, object? target = null)
        {
            // A value type can be neither null nor a derived type, so no mark is read for it.
            if (!type.Type.IsValueType)
            {
                var mark = (TypeMark)_reader.ReadSByte();
                if (mark == TypeMark.Null) return null;
                if (mark != TypeMark.None) type = ReadTypeWithin(type.Type, (sbyte)mark);
            }
            Descend();
            var value = ReadContent(type, target?.GetType() == type.Type ? target : null);
            _depth--;
            return value;
        }

        /// <summary>
        /// Nested values and nested type descriptions count together. The limit turns endless
        /// nesting in damaged bytes into an exception, where a stack overflow would end the
        /// process.
        /// </summary>
        void Descend()
        {
            if (++_depth > MaxDepth) throw new SerializerException($"Binary Reading more than {MaxDepth} levels. Position : {Position}");
        }

        object? ReadContent(SerializedType type, object? target)
        {
            switch (type.Kind)
            {
                case SerializedKind.Primitive: return ReadPrimitive(type);
                case SerializedKind.Guid: return new Guid(_reader.ReadBytes(16));
                case SerializedKind.Structure: return ReadMembers(target ?? New(type), type);
                case SerializedKind.Text: return _reader.ReadString();
                case SerializedKind.Characters: return ReadCharacters();
                // ReadCount has compared the count with the remaining bytes, so ReadBytes can't
                // come back short.
                case SerializedKind.Bytes: return _reader.ReadBytes(ReadCount());
                // An array can't change its length, so a new one is made even when there is a
                // target.
                case SerializedKind.Array: return ReadArray(SerializedType.Of(type.Arguments[0]));
                case SerializedKind.List: return ReadList((IList)(target ?? New(type)!), SerializedType.Of(type.Arguments[0]));
                case SerializedKind.Dictionary: return ReadDictionary((IDictionary)(target ?? New(type)!), type);
                case SerializedKind.Type: return ReadType(_reader.ReadSByte());
                // The stream holds only an index. BinaryAsset answers one outside its list with
                // null.
                case SerializedKind.EngineObject: return _container[_reader.ReadInt32()];
                case SerializedKind.Class: return type.IsShared ? ReadShared(type, target) : ReadObject(target ?? New(type)!, type);
                // No bytes are read for this kind: the member gets a default value and reading
                // goes on.
                case SerializedKind.PointerSized:
                    Develop.LogError($"Binary Reading unknown type : {type.Type}");
                    return New(type);
                default:
                    Develop.LogError($"Binary Reading Unknown type : {type.Type} Position : {Position}");
                    return null;
            }
        }

        static object? New(SerializedType type) => Activator.CreateInstance(type.Type, nonPublic: true);

        object ReadPrimitive(SerializedType type)
        {
            // The arms have no common type, so each value is boxed as the type that was read; an
            // int isn't widened to decimal.
            object value = type.Code switch
            {
                TypeCode.Boolean => _reader.ReadBoolean(),
                TypeCode.Char => _reader.ReadChar(),
                TypeCode.SByte => _reader.ReadSByte(),
                TypeCode.Byte => _reader.ReadByte(),
                TypeCode.Int16 => _reader.ReadInt16(),
                TypeCode.UInt16 => _reader.ReadUInt16(),
                TypeCode.Int32 => _reader.ReadInt32(),
                TypeCode.UInt32 => _reader.ReadUInt32(),
                TypeCode.Int64 => _reader.ReadInt64(),
                TypeCode.UInt64 => _reader.ReadUInt64(),
                TypeCode.Single => _reader.ReadSingle(),
                TypeCode.Double => _reader.ReadDouble(),
                _ => _reader.ReadDecimal(),
            };
            // ToObject also accepts a number for which the enum has no name.
            return type.Type.IsEnum ? Enum.ToObject(type.Type, value) : value;
        }

        char[] ReadCharacters()
        {
            var count = ReadCount();
            // ReadChars returns fewer characters at the end of the stream instead of throwing.
            // ReadCount can't rule this out, as a character may take several bytes: with 5 bytes
            // left a count of 4 passes, but four characters of 2 bytes need 8.
            var characters = _reader.ReadChars(count);
            return characters.Length == count ? characters : throw new EndOfStreamException();
        }

        /// <summary>
        /// Reads the number of elements that follow, and refuses more than the remaining bytes can hold. Every element has at least
        /// one byte that belongs to no other, so all lists together can't have more elements than the stream has bytes either.
        /// </summary>
        int ReadCount(bool takesBytes = true)
        {
            var count = _reader.ReadInt32();
            var most = takesBytes ? Length - Position : MaxEmptyElements;
            // The sum runs over all collections of one load and is a long, so adding int counts
            // doesn't overflow it. It also stops many lists of empty elements that would each pass
            // the single check. With 10 bytes left, a count of 11 is refused for elements that
            // take bytes.
            _elementCount += count;
            if (count < 0 || count > most || _elementCount > Length + MaxEmptyElements)
                throw new SerializerException($"Binary Reading a wrong count : {count} Position : {Position}");
            return count;
        }

        Array ReadArray(SerializedType element)
        {
            var array = Array.CreateInstance(element.Type, ReadCount(element.TakesBytes));
            for (var i = 0; i < array.Length; i++) array.SetValue(ReadValue(element), i);
            return array;
        }

        IList ReadList(IList list, SerializedType element)
        {
            // A reused list would otherwise keep its old elements in front of the loaded ones.
            list.Clear();
            for (var left = ReadCount(element.TakesBytes); left > 0; left--) list.Add(ReadValue(element));
            return list;
        }

        IDictionary ReadDictionary(IDictionary entries, SerializedType type)
        {
            var key = SerializedType.Of(type.Arguments[0]);
            var value = SerializedType.Of(type.Arguments[1]);
            entries.Clear();
            // A pair counts as one element and takes bytes if either half does. The key is read
            // before the value, and a repeated key makes Add throw.
            for (var left = ReadCount(key.TakesBytes || value.TakesBytes); left > 0; left--)
                entries.Add(ReadValue(key)!, ReadValue(value));
            return entries;
        }

        object? ReadShared(SerializedType type, object? target)
        {
            var id = _reader.ReadInt32();
            // For id 0 no members are read: the target or a new object is passed to FreeReference
            // and returned as it is.
            if (id == 0)
            {
                var missing = target ?? New(type);
                SerializeRef.FreeReference(missing);
                return missing;
            }
            // The id is settled before the members are read, so that a member referring back to it
            // can get this object. When ShouldLoad returns false, its object is used as it stands
            // and no members are read.
            if (target is not null) SerializeRef.InternalSerialize.Register(id, target);
            else if (!SerializeRef.InternalSerialize.ShouldLoad(id, type.Type, out target)) return target;
            return ReadObject(target!, type);
        }

        /// <summary>Reads the type of a value, which must fit into a member of the given type.</summary>
        SerializedType ReadTypeWithin(Type declared, sbyte first)
        {
            var type = ReadType(first);
            // An open generic type can't be instantiated, and a type that doesn't fit couldn't be
            // stored in the member. For a member of type IList, List<int> passes and string is
            // refused.
            if (type.ContainsGenericParameters || !type.IsAssignableTo(declared))
                throw new SerializerException($"Binary Reading a type that doesn't fit {declared} : {type} Position : {Position}");
            return SerializedType.Of(type);
        }

        /// <param name="first">The byte that the description begins with: the number of array levels, or a mark.</param>
        Type ReadType(sbyte first)
        {
            Descend();
            var guid = new Guid(_reader.ReadBytes(16));
            var type = Typer.GetTypeFromGuid(guid)
                ?? throw new SerializerException($"Binary Reading Unknown type GUID : {guid} Position : {Position}");
            // The GUID names only the generic definition, and one description for each argument
            // follows: Dictionary<string, int> is read as the definition, then string, then int.
            // With the mark GenericDefinition the open type itself is meant, and no arguments are
            // read.
            if (type.IsGenericTypeDefinition && first != (sbyte)TypeMark.GenericDefinition)
                type = type.MakeGenericType([.. type.GetGenericArguments().Select(_ => ReadType(_reader.ReadSByte()))]);
            // Levels are added from the inside out: int with the ranks 1 and 2 becomes a
            // two-dimensional array whose elements are int[]. A first byte of zero or less adds
            // none.
            for (var level = 0; level < first; level++)
            {
                var rank = _reader.ReadByte();
                // A rank of 1 would give another type than the ordinary array.
                type = rank == 1 ? type.MakeArrayType() : type.MakeArrayType(rank);
            }
            _depth--;
            return type;
        }
    }
}
