using MemoryPack;
using R3;

namespace Zarnock.Game.Save;

/// <summary>An observable value: its only member is the value. It is read into the object that is there, to which others may have subscribed.</summary>
public sealed class ReactivePropertyFormatter<T> : MemoryPackFormatter<ReactiveProperty<T>>
{
    public override void Serialize<TBufferWriter>(ref MemoryPackWriter<TBufferWriter> writer, scoped ref ReactiveProperty<T>? value)
    {
        if (value is null)
        {
            writer.WriteNullObjectHeader();
            return;
        }
        writer.WriteObjectHeader(1);
        writer.WriteValue(value.Value);
    }

    public override void Deserialize(ref MemoryPackReader reader, scoped ref ReactiveProperty<T>? value)
    {
        if (!reader.TryReadObjectHeader(out _))
        {
            value = null;
            return;
        }
        var content = reader.ReadValue<T>()!;
        if (value is null) value = new(content);
        else value.Value = content;
    }
}
