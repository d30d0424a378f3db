using System.Buffers;
using System.Runtime.CompilerServices;
using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Records in the binary form of the saves. Files from before and after a change of the record both stay readable.</summary>
public static class BinaryRecords
{
    static BinaryRecords()
    {
        MemoryPackFormatterProvider.RegisterGenericType(typeof(R3.ReactiveProperty<>), typeof(ReactivePropertyFormatter<>));
        // A native build has code only for the value types that are named somewhere.
        Observable<bool>();
        Observable<int>();
        Observable<long>();
        Observable<float>();
        if (RuntimeFeature.IsDynamicCodeSupported) return;
        foreach (var record in GameTypes.Of(typeof(IMemoryPackFormatterRegister)).Where(IsRecord))
            ((INativeRecordFormatter)Activator.CreateInstance(typeof(NativeRecordFormatter<>).MakeGenericType(record))!).Register();


        // Not a class that only derives from one.
        static bool IsRecord(Type type) => type.IsDefined(typeof(MemoryPackableAttribute), inherit: false);

        static void Observable<T>() => MemoryPackFormatterProvider.Register(new ReactivePropertyFormatter<T>());
    }

    public static byte[] Write<T>(T record) where T : class
    {
        var content = new ArrayBufferWriter<byte>();
        Write(content, record);
        return content.WrittenSpan.ToArray();
    }

    public static void Write<T>(IBufferWriter<byte> content, T record) where T : class => MemoryPackSerializer.Serialize(content, record);

    /// <summary>Into a new record, so that members which the data lacks keep their defaults.</summary>
    public static T Read<T>(ReadOnlySpan<byte> data) where T : class, new()
    {
        var record = new T();
        var length = MemoryPackSerializer.Deserialize(data, ref record!);
        return record is not null && length == data.Length ? record : throw new InvalidDataException("The data holds no whole record.");
    }
}
