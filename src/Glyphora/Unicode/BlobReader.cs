namespace Halvane;

/// <summary>Reads little-endian numbers from the property data. Reading past the end is an index error.</summary>
struct BlobReader(byte[] data)
{
    int position;

    public uint Position
    {
        set => position = checked((int)value);
    }

    public byte ReadByte() => data[position++];

    public uint ReadUInt32() => (uint)(ReadByte() | ReadByte() << 8 | ReadByte() << 16 | ReadByte() << 24);

    public int ReadInt32() => (int)ReadUInt32();

    public void Skip(int count) => position += count;

    public uint ReadSectionOffset(string name)
    {
        var offset = ReadUInt32();
        return offset != 0 ? offset : throw new InvalidDataException($"UnicodeData.bytes has no {name} section.");
    }
}
