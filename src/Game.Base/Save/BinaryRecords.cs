using System.Buffers;
using System.Buffers.Binary;
using System.IO.Hashing;
using System.Runtime.CompilerServices;
using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Records in the binary form of the saves. Files from before and after a change of the record both stay readable.</summary>
public static class BinaryRecords
{
    const int SumSize = sizeof(uint);

    /// <summary>Ends each file that has a sum of its bytes. It is no text, and no number that a record would have.</summary>
    static ReadOnlySpan<byte> SumMark => [0xF5, (byte)'S', (byte)'U', (byte)'M'];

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

    /// <summary>Makes all known that the first record would otherwise wait for.</summary>
    public static void Prepare() => RuntimeHelpers.RunClassConstructor(typeof(BinaryRecords).TypeHandle);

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

    /// <summary>The record with a sum behind it, by which damage is found before the record is read.</summary>
    public static void WriteFile<T>(ArrayBufferWriter<byte> file, T record) where T : class
    {
        Write(file, record);
        var sum = Crc32.HashToUInt32(file.WrittenSpan);
        BinaryPrimitives.WriteUInt32LittleEndian(file.GetSpan(SumSize), sum);
        file.Advance(SumSize);
        file.Write(SumMark);
    }

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static T ReadFile<T>(ReadOnlySpan<byte> file) where T : class, new()
    {
        // Files of older versions have no sum.
        if (!file.EndsWith(SumMark))
        {
            if (!HasSoundLengths(file)) throw new InvalidDataException("The members of the record are not as long as it says.");
            return HasEndlessText<T>(file) ? throw new InvalidDataException("A text of the record has no end.") : Read<T>(file);
        }
        var end = file.Length - SumMark.Length - SumSize;
        if (end < 0 || Crc32.HashToUInt32(file[..end]) != BinaryPrimitives.ReadUInt32LittleEndian(file[end..])) throw new InvalidDataException("The record is damaged.");
        return Read<T>(file[..end]);
    }

    /// <summary>A record begins with the lengths of its members. By a wrong one the reader could go back before the beginning, which ends the program.</summary>
    static bool HasSoundLengths(ReadOnlySpan<byte> data)
    {
        using var state = MemoryPackReaderOptionalStatePool.Rent(null);
        var reader = new MemoryPackReader(data, state);
        try
        {
            if (!reader.TryReadObjectHeader(out var count)) return false;
            var total = 0L;
            for (var member = 0; member < count; member++)
            {
                var length = reader.ReadVarIntInt32();
                if (length < 0) return false;
                total += length;
            }
            return total == reader.Remaining;
        }
        catch (MemoryPackSerializationException)
        {
            return false;
        }
    }

    /// <summary>
    /// A few lengths of a text are so large that they overflow where the reader compares them with what is there. It would read on through
    /// all memory, which ends the program.
    /// </summary>
    static bool HasEndlessText<T>(ReadOnlySpan<byte> data) where T : class, new()
    {
        for (var at = 0; at <= data.Length - sizeof(uint); at++)
        {
            if (BinaryPrimitives.ReadUInt32LittleEndian(data[at..]) is < 0x80000000 or > 0x80000003) continue;
            // Sound numbers can look the same. Followed by what fits nowhere, only a length makes the reader stop right there.
            var trial = new byte[data.Length + sizeof(uint)];
            trial.AsSpan().Fill(0x7F);
            data[..(at + sizeof(uint))].CopyTo(trial);
            if (FindFault<T>(trial) == at + sizeof(uint)) return true;
        }
        return false;
    }

    /// <summary>How far the reader comes; −1 when it finds no fault.</summary>
    static int FindFault<T>(ReadOnlySpan<byte> data) where T : class, new()
    {
        using var state = MemoryPackReaderOptionalStatePool.Rent(null);
        var reader = new MemoryPackReader(data, state);
        try
        {
            var record = new T();
            reader.ReadValue(ref record!);
            return -1;
        }
        catch (Exception)
        {
            return reader.Consumed;
        }
    }
}
