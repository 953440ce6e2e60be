namespace Veltra;

/// <summary>Called around saving and loading an object with the binary serializer.</summary>
public interface ISerializationCallback
{
    void OnBeforeDeserialize();
    void OnAfterDeserialize();
    void OnBeforeSerialize();
    void OnAfterSerialize();
}
