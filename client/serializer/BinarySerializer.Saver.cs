/*
 * Turns an object graph into a flat byte stream by walking the members that SerializedType lists.
 * Save writes the version and starts the walk; WriteValue puts a mark before a reference,
 * WriteContent picks the form by kind, and lists, maps, structures and classes lead back to
 * WriteValue for their parts. Nesting depth and the count of byteless elements are kept per save
 * and end it through a SerializerException. Shared objects get their numbers from SerializeRef,
 * which needs an open Context: without one, and with no instant list set, they are written as 0
 * without members.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using KZ;

namespace Veltra;

public static partial class BinarySerializer
{
    public sealed class Saver
    {
        const uint Version = 1;

        [Lasting("Never changes once it is made")]
        static Dictionary<Type, Guid>? _types;

        readonly Serialize.Option _option;
        readonly IObjectContainer _container;
        /// <summary>
        /// Not disposed here, so the stream stays open and belongs to the caller.
        /// </summary>
        readonly BinaryWriter _writer;
        readonly bool _isReady;
        int _depth;
        /// <summary>
        /// A long, because a count near int.MaxValue added to an earlier total would overflow an
        /// int, turn negative and pass the limit.
        /// </summary>
        long _emptyCount;

        public Saver(Serialize.Option option, IObjectContainer container, Stream stream, Encoding encoding)
        {
            _option = option;
            _container = container;
            _isReady = Log.Assert(stream is not null && container is not null, "A saver needs a stream and a container");
            _writer = new(stream ?? Stream.Null, encoding);
        }

        /// <summary>
        /// Reading BaseStream flushes the writer, so this is for messages rather than for each
        /// value.
        /// </summary>
        long Position => _writer.BaseStream.Position;

        /// <summary>False, with a line in the log, when something can't be stored; the stream is of no use then.</summary>
        public bool Save(Type type, object o)
        {
            if (!Log.Assert(type is not null && o is not null, "A type and an object are needed to save") || !_isReady) return false;
            // A save that threw leaves the depth where it stopped, so a reused saver has to start
            // again from zero.
            _depth = 0;
            _emptyCount = 0;
            try
            {
                _writer.Write(Version);
                (o as ISerializationCallback)?.OnBeforeSerialize();
                (o as ISavedHooks)?.BeforeSave();
                // With IncludeThis the root gets a mark, and a number if it is shared. Otherwise
                // neither is written, so a reader must already know the root's type.
                if (_option.AnyFlags(Serialize.Option.IncludeThis)) WriteValue(o, SerializedType.Of(type!));
                else WriteMembers(o!, SerializedType.Of(type!));
                (o as ISerializationCallback)?.OnAfterSerialize();
                return true;
            }
            catch (SerializerException e)
            {
                Develop.LogError(e.Message);
                return false;
            }
        }

        /// <summary>
        /// Writes neither names nor a count, so the order of Members is the format itself.
        /// </summary>
        void WriteMembers(object owner, SerializedType type)
        {
            foreach (var member in type.Members) WriteValue(member.Get(owner), member.Type);
        }

        void WriteValue(object? value, SerializedType type)
        {
            // Values of value types can't be null or of a derived type, so they go without a mark.
            if (!type.Type.IsValueType)
            {
                if (value is null)
                {
                    WriteMark(TypeMark.Null);
                    return;
                }
                // A Type object's own class is a runtime class derived from Type, so comparing
                // classes would never match; the kind decides instead.
                if (type.Kind == SerializedKind.Type || value.GetType() == type.Type)
                {
                    WriteMark(TypeMark.None);
                }
                else
                {
                    // From here the value's own class rules, so members added by a derived class
                    // are stored too. The description's first byte serves as the mark: a Derived
                    // in a Base member gives 0, the identifier, then the content.
                    type = SerializedType.Of(value.GetType());
                    WriteType(type.Type);
                }
            }
            Descend(type.Type);
            WriteContent(value!, type);
            _depth--;
        }

        void Descend(Type type)
        {
            // Level 500 still passes and level 501 throws. Each successful call must be paired
            // with a decrement of the depth.
            if (++_depth <= MaxDepth) return;
            throw new SerializerException($"Binary Writing more than {MaxDepth} levels, perhaps a circle : {type} Position : {Position}");
        }

        void WriteContent(object value, SerializedType type)
        {
            switch (type.Kind)
            {
                case SerializedKind.Primitive: WritePrimitive(value, type.Code); break;
                case SerializedKind.Guid: _writer.Write(((Guid)value).ToByteArray()); break;
                case SerializedKind.Structure: WriteMembers(value, type); break;
                case SerializedKind.Text: _writer.Write((string)value); break;
                case SerializedKind.Characters:
                    // This counts characters, not bytes; the encoding decides how many bytes
                    // follow.
                    _writer.Write(((char[])value).Length);
                    _writer.Write((char[])value);
                    break;
                case SerializedKind.Bytes:
                    _writer.Write(((byte[])value).Length);
                    _writer.Write((byte[])value);
                    break;
                case SerializedKind.Array or SerializedKind.List: WriteList((IList)value, SerializedType.Of(type.Arguments[0])); break;
                case SerializedKind.Dictionary: WriteDictionary((IDictionary)value, type); break;
                case SerializedKind.Type: WriteType((Type)value); break;
                case SerializedKind.EngineObject: _writer.Write(_container.Add((EngineObject)value)); break;
                case SerializedKind.Class: WriteObject(value, type); break;
                default: Develop.LogError($"Binary Writing Unknown type : {type.Type} Position : {Position}"); break;
            }
        }

        /// <summary>
        /// Unboxing demands the exact type, so the code must come from the value's own type. KindOf
        /// lets no other type codes through as Primitive.
        /// </summary>
        void WritePrimitive(object value, TypeCode code)
        {
            // An enumeration's value can be cast to its underlying type.
            switch (code)
            {
                case TypeCode.Boolean: _writer.Write((bool)value); break;
                case TypeCode.Char: _writer.Write((char)value); break;
                case TypeCode.SByte: _writer.Write((sbyte)value); break;
                case TypeCode.Byte: _writer.Write((byte)value); break;
                case TypeCode.Int16: _writer.Write((short)value); break;
                case TypeCode.UInt16: _writer.Write((ushort)value); break;
                case TypeCode.Int32: _writer.Write((int)value); break;
                case TypeCode.UInt32: _writer.Write((uint)value); break;
                case TypeCode.Int64: _writer.Write((long)value); break;
                case TypeCode.UInt64: _writer.Write((ulong)value); break;
                case TypeCode.Single: _writer.Write((float)value); break;
                case TypeCode.Double: _writer.Write((double)value); break;
                case TypeCode.Decimal: _writer.Write((decimal)value); break;
            }
        }

        /// <summary>Writes the number of elements that follow. As the loader does, it refuses too many that take no bytes.</summary>
        void WriteCount(int count, bool takesBytes)
        {
            // The total runs over the whole save: two lists of 60,000 memberless structures reach
            // 120,000, and the second throws before its count is written.
            if (!takesBytes) _emptyCount += count;
            if (_emptyCount > MaxEmptyElements)
                throw new SerializerException($"Binary Writing more than {MaxEmptyElements} elements without bytes. Position : {Position}");
            _writer.Write(count);
        }

        /// <summary>
        /// Elements are written against the declared element type, so each reference has its own
        /// mark. In UTF-8, a list of "a" and null takes 8 bytes: count 2 in four, then -1, length
        /// 1, the letter, and -2.
        /// </summary>
        void WriteList(IList list, SerializedType element)
        {
            var count = list.Count;
            WriteCount(count, element.TakesBytes);
            for (var i = 0; i < count; i++) WriteValue(list[i], element);
        }

        void WriteDictionary(IDictionary entries, SerializedType type)
        {
            var key = SerializedType.Of(type.Arguments[0]);
            var value = SerializedType.Of(type.Arguments[1]);
            // One side with bytes is enough, since each entry then moves the stream forward. The
            // map's comparer isn't stored.
            WriteCount(entries.Count, key.TakesBytes || value.TakesBytes);
            foreach (DictionaryEntry entry in entries)
            {
                WriteValue(entry.Key, key);
                WriteValue(entry.Value, value);
            }
        }

        void WriteObject(object o, SerializedType type)
        {
            if (type.IsShared)
            {
                // ShouldSave notes the number before the members are written, which is what ends a
                // circle: if A holds B and B holds A, the numbers come out as 1, 2, 1. After a
                // repeated number, or 0, nothing follows and no callbacks run.
                var isNew = SerializeRef.InternalSerialize.ShouldSave(o, out var id);
                _writer.Write(id);
                if (!isNew) return;
            }
            (o as ISerializationCallback)?.OnBeforeSerialize();
            (o as ISavedHooks)?.BeforeSave();
            WriteMembers(o, type);
            (o as ISerializationCallback)?.OnAfterSerialize();
        }

        void WriteType(Type type)
        {
            Descend(type);
            var ranks = new List<byte>();
            // Peels the levels from the outside in: int[][,] gives ranks 1 and 2, with int left
            // over.
            while (type.IsArray)
            {
                ranks.Add((byte)type.GetArrayRank());
                type = type.GetElementType()!;
            }
            // The mark takes the place of the number of array levels.
            if (type.IsGenericTypeDefinition && ranks.Count > 0) throw Unnamed(type);
            // Without its own mark, a bare definition would look like a constructed type whose
            // arguments follow.
            if (type.IsGenericTypeDefinition) WriteMark(TypeMark.GenericDefinition);
            else _writer.Write((sbyte)ranks.Count);
            WriteTypeName(type);
            // Innermost first, so the array type can be rebuilt outward from its element: 2, then
            // 1 for int[][,].
            foreach (var rank in Enumerable.Reverse(ranks)) _writer.Write(rank);
            _depth--;
        }

        /// <summary>Writes the identifier of a type, or that of its generic definition and then its arguments.</summary>
        void WriteTypeName(Type type)
        {
            _types ??= Typer.TypeGuids.ToDictionary(pair => pair.Value, pair => pair.Key);
            // A constructed type with an identifier of its own is found here and needs no
            // arguments.
            if (_types.TryGetValue(type, out var guid))
            {
                _writer.Write(guid.ToByteArray());
                return;
            }
            if (!type.IsConstructedGenericType) throw Unnamed(type);
            // A definition isn't a constructed type, so one without an identifier throws in this
            // call instead of recursing further. The number of arguments isn't written, as the
            // definition fixes it.
            WriteTypeName(type.GetGenericTypeDefinition());
            foreach (var argument in type.GetGenericArguments()) WriteType(argument);
        }

        static SerializerException Unnamed(Type type) =>
            new($"Binary Writing type Error. it has no 'SerializeTypeAttribute' attribute or it not in Runtime-dll : {type.Name}");

        void WriteMark(TypeMark mark) => _writer.Write((sbyte)mark);
    }
}
