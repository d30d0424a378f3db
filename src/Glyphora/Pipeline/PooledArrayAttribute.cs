namespace Halvane;

/// <summary>
/// Values that modifiers give to the code points of a text: for each pass either written in place, one for each code point, or added one
/// after the other. Whatever is not written is zero.
/// </summary>
sealed class PooledArrayAttribute<T> : IAttributeData
{
    int preparedLength;
    bool indexed;

    public PooledBuffer<T> buffer;

    public int Count => indexed ? preparedLength : buffer.count;

    public ref T this[int position] => ref buffer[position];

    public void Add(T item)
    {
        if (indexed) ThrowMixedWrites();
        buffer.Add(item);
    }

    public void Prepare(int count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        buffer.EnsureCount(count);
        buffer.Span.Clear();
        buffer.count = 0;
        preparedLength = count;
        indexed = false;
    }

    public Span<T> WritableSpan() => WritableSpan(new(0, preparedLength));

    public Span<T> WritableSpan(TextRange range)
    {
        if (range.start < 0 || range.length < 0 || range.start > preparedLength - range.length)
            throw new ArgumentOutOfRangeException(
                nameof(range), $"Range [{range.start}, {range.End}) exceeds prepared length {preparedLength}.");
        if (buffer.count > 0) ThrowMixedWrites();
        indexed = true;
        return buffer.data.AsSpan(range.start, range.length);
    }

    public void FillRange(TextRange range, T value) => WritableSpan(range).Fill(value);

    public void ClearAll()
    {
        buffer.data.AsSpan().Clear();
        buffer.count = 0;
        indexed = false;
    }

    public void Release()
    {
        buffer.Return();
        preparedLength = 0;
        indexed = false;
    }

    static void ThrowMixedWrites() =>
        throw new InvalidOperationException("A pooled attribute is written either as a prepared extent or as an appended list, not both.");
}
