using System.Buffers;
using System.Reflection;
using MemoryPack;

namespace Zarnock.Game.Save;

/// <summary>
/// Does what MemoryPack's own formatter of a record does, but finds the record's writing by reflection. The native runtime of .NET 10 calls
/// address zero when generic code that it puts together while running reaches a static generic method that was compiled beforehand: as for a
/// record that stands both in a list and in a map.
/// </summary>
sealed class NativeRecordFormatter<T> : MemoryPackFormatter<T>, INativeRecordFormatter where T : IMemoryPackable<T>
{
    delegate void Writing<TBuffer>(ref MemoryPackWriter<TBuffer> writer, scoped ref T? value) where TBuffer : IBufferWriter<byte>;

    public void Register() => MemoryPackFormatterProvider.Register(this);

    public override void Serialize<TBuffer>(ref MemoryPackWriter<TBuffer> writer, scoped ref T? value) => For<TBuffer>.Write(ref writer, ref value);

    public override void Deserialize(ref MemoryPackReader reader, scoped ref T? value) => T.Deserialize(ref reader, ref value);

    static class For<TBuffer> where TBuffer : IBufferWriter<byte>
    {
        public static readonly Writing<TBuffer> Write = typeof(T).GetMethods(BindingFlags.Static | BindingFlags.NonPublic)
            .Single(method => method.Name.EndsWith(".Serialize", StringComparison.Ordinal))
            .MakeGenericMethod(typeof(TBuffer)).CreateDelegate<Writing<TBuffer>>();
    }
}

interface INativeRecordFormatter
{
    void Register();
}
