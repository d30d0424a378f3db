/*
 * Keeps shader values in flat arrays: m_ids[i] belongs to m_slots[i], and the slot says where its
 * floats lie in the shared m_numbers. The setters go through Slot, which finds or adds the entry,
 * reserves floats and raises Version; the getters look the id up with IndexOf and convert between
 * kinds or fall back. The order of entries has no meaning, so Remove fills the gap with the last
 * one. Floats are handed out upwards and become free again only through Clear, which CopyFrom also
 * calls.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zarnock.Engine.Drawing;

/// <summary>Values for a shader by property id: those of a material, of a single draw, or the global ones.</summary>
public sealed class PropertyBlock
{
    int[] m_ids = new int[8];
    PropertySlot[] m_slots = new PropertySlot[8];
    float[] m_numbers = new float[32];
    int m_count, m_numberCount;

    public bool IsEmpty => m_count == 0;

    /// <summary>Grows with each change.</summary>
    public int Version { get; private set; }

    public bool Has(int id) => IndexOf(id) >= 0;

    public void SetFloat(int id, float value) => Numbers(id, PropertyKind.Float, 1)[0] = value;

    /// <summary>
    /// The bits are stored, not the converted value, so that large integers stay exact; GetInt and
    /// AsFloat turn them back.
    /// </summary>
    public void SetInt(int id, int value) => Numbers(id, PropertyKind.Int, 1)[0] = BitConverter.Int32BitsToSingle(value);

    public void SetVector(int id, Vector4 value) => Write(id, PropertyKind.Vector, value);

    public void SetMatrix(int id, in Matrix4x4 value) => Write(id, PropertyKind.Matrix, value);

    /// <summary>Null stands for the shader's own default.</summary>
    public void SetTexture(int id, Texture? value) => Slot(id, PropertyKind.Texture, 0).Texture = value;

    public float GetFloat(int id, float fallback = 0) => IndexOf(id) is >= 0 and var i ? AsFloat(i) : fallback;

    /// <summary>
    /// Other kinds are rounded, halves to the even number: 2.5 gives 2 and 3.5 gives 4.
    /// </summary>
    public int GetInt(int id, int fallback = 0) => IndexOf(id) is >= 0 and var i
        ? m_slots[i].Kind == PropertyKind.Int ? BitConverter.SingleToInt32Bits(m_numbers[m_slots[i].Start]) : (int)MathF.Round(AsFloat(i))
        : fallback;

    /// <summary>
    /// A matrix gives its first row, a single number goes into X, and a texture gives zeros.
    /// </summary>
    public Vector4 GetVector(int id, Vector4 fallback = default) => IndexOf(id) switch
    {
        < 0 => fallback,
        var i when m_slots[i].Kind is PropertyKind.Vector or PropertyKind.Matrix => Read<Vector4>(i),
        var i => new Vector4(AsFloat(i), 0, 0, 0),
    };

    public Matrix4x4 GetMatrix(int id) =>
        IndexOf(id) is >= 0 and var i && m_slots[i].Kind == PropertyKind.Matrix ? Read<Matrix4x4>(i) : Matrix4x4.Identity;

    public Texture? GetTexture(int id) => IndexOf(id) is >= 0 and var i ? m_slots[i].Texture : null;

    public void Remove(int id)
    {
        if (IndexOf(id) is not (>= 0 and var i)) return;
        m_count--;
        m_ids[i] = m_ids[m_count];
        m_slots[i] = m_slots[m_count];
        // Lets go of the texture, which the unused slot would otherwise keep alive.
        m_slots[m_count] = default;
        Version++;
    }

    public void Clear()
    {
        m_slots.AsSpan(0, m_count).Clear();
        m_count = m_numberCount = 0;
        Version++;
    }

    /// <summary>
    /// Slots hold offsets, so they stay right when the floats are copied to the same places.
    /// Version is not taken from the other block but raised by Clear, so it never falls back to an
    /// earlier number.
    /// </summary>
    public void CopyFrom(PropertyBlock other)
    {
        if (ReferenceEquals(other, this)) return;
        Clear();
        if (m_ids.Length < other.m_count)
        {
            m_ids = new int[other.m_ids.Length];
            m_slots = new PropertySlot[other.m_slots.Length];
        }
        if (m_numbers.Length < other.m_numberCount) m_numbers = new float[other.m_numbers.Length];
        other.m_ids.AsSpan(0, other.m_count).CopyTo(m_ids);
        other.m_slots.AsSpan(0, other.m_count).CopyTo(m_slots);
        other.m_numbers.AsSpan(0, other.m_numberCount).CopyTo(m_numbers);
        (m_count, m_numberCount) = (other.m_count, other.m_numberCount);
    }

    /// <summary>Copies one value, whatever its kind. False when the other block lacks it.</summary>
    internal bool CopyValue(int id, PropertyBlock other)
    {
        if (other.IndexOf(id) is not (>= 0 and var i)) return false;
        // Taken as a copy, since Slot clears the texture and other may be this very block.
        var from = other.m_slots[i];
        ref var slot = ref Slot(id, from.Kind, from.Kind.Length());
        slot.Texture = from.Texture;
        other.m_numbers.AsSpan(from.Start, from.Kind.Length()).CopyTo(m_numbers.AsSpan(slot.Start));
        return true;
    }

    /// <summary>
    /// The numbers are a view into m_numbers, not a copy: use them before the next change, which
    /// may overwrite them or replace the array.
    /// </summary>
    internal bool TryGet(int id, out PropertyKind kind, out ReadOnlySpan<float> numbers, out Texture? texture)
    {
        var i = IndexOf(id);
        if (i < 0)
        {
            kind = default;
            numbers = default;
            texture = null;
            return false;
        }
        var slot = m_slots[i];
        kind = slot.Kind;
        numbers = m_numbers.AsSpan(slot.Start, slot.Kind.Length());
        texture = slot.Texture;
        return true;
    }

    int IndexOf(int id) => m_ids.AsSpan(0, m_count).IndexOf(id);

    /// <summary>
    /// Textures need their own case, as they reserve no floats and their Start may point to those
    /// of another entry.
    /// </summary>
    float AsFloat(int i) => m_slots[i].Kind switch
    {
        PropertyKind.Int => BitConverter.SingleToInt32Bits(m_numbers[m_slots[i].Start]),
        PropertyKind.Texture => 0,
        _ => m_numbers[m_slots[i].Start],
    };

    T Read<T>(int i) where T : unmanaged => MemoryMarshal.Read<T>(MemoryMarshal.AsBytes(m_numbers.AsSpan(m_slots[i].Start)));

    void Write<T>(int id, PropertyKind kind, in T value) where T : unmanaged =>
        MemoryMarshal.Write(MemoryMarshal.AsBytes(Numbers(id, kind, Unsafe.SizeOf<T>() / sizeof(float))), value);

    Span<float> Numbers(int id, PropertyKind kind, int length)
    {
        // First the slot: making it may replace the array.
        var start = Slot(id, kind, length).Start;
        return m_numbers.AsSpan(start, length);
    }

    /// <summary>
    /// The reference points into m_slots, so use it before the next call, which may replace that
    /// array. Reserved floats are not cleared; the caller fills them. Version rises even if the
    /// value stays the same.
    /// </summary>
    ref PropertySlot Slot(int id, PropertyKind kind, int length)
    {
        Version++;
        var i = IndexOf(id);
        if (i < 0)
        {
            if (m_count == m_ids.Length)
            {
                Array.Resize(ref m_ids, m_count * 2);
                Array.Resize(ref m_slots, m_count * 2);
            }
            i = m_count++;
            m_ids[i] = id;
            m_slots[i] = default;
        }
        ref var slot = ref m_slots[i];
        // A value that grew gets a new place; the old one is reclaimed by the next Clear.
        if (slot.Room < length)
        {
            // With 30 of 32 floats taken, a matrix needs 46, so the array doubles to 64.
            if (m_numberCount + length > m_numbers.Length) Array.Resize(ref m_numbers, Math.Max(m_numbers.Length * 2, m_numberCount + length));
            (slot.Start, slot.Room) = (m_numberCount, length);
            m_numberCount += length;
        }
        slot.Kind = kind;
        slot.Texture = null;
        return ref slot;
    }

    struct PropertySlot
    {
        public PropertyKind Kind;
        /// <summary>
        /// Room can exceed what Kind uses: a float set over a matrix keeps the 16 floats, and a
        /// later matrix fits there again.
        /// </summary>
        public int Start, Room;
        public Texture? Texture;
    }
}
