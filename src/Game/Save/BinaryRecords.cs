using MemoryPack;

namespace Zarnock.Game.Save;

/// <summary>Records in the binary form of the saves. Files from before and after a change of the record both stay readable.</summary>
public static class BinaryRecords
{
    static BinaryRecords() => MemoryPackFormatterProvider.RegisterGenericType(typeof(R3.ReactiveProperty<>), typeof(ReactivePropertyFormatter<>));

    public static byte[] Write<T>(T record) where T : class => MemoryPackSerializer.Serialize(record);

    /// <summary>Into a new record, so that members which the data lacks keep their defaults.</summary>
    public static T Read<T>(ReadOnlySpan<byte> data) where T : class, new()
    {
        var record = new T();
        var length = MemoryPackSerializer.Deserialize(data, ref record!);
        return record is not null && length == data.Length ? record : throw new InvalidDataException("The data holds no whole record.");
    }
}
