namespace Halvane;

// Putting boxes together.
partial struct MathLayoutEngine
{
    static MathBox Kern(float amount) => MathBox.CreateKern(amount);

    /// <summary>A rule that lies on its baseline.</summary>
    static MathBox Bar(float width, float thickness) => MathBox.CreateRule(width, thickness, 0, thickness);

    /// <summary>By value: the buffer may move while the box is still needed.</summary>
    readonly MathBox Box(int index) => buffer[index];

    int AddEmptyKern() => buffer.Add(Kern(0));

    void AddKernIfAny(float amount)
    {
        if (Math.Abs(amount) > Tolerance) buffer.Add(Kern(amount));
    }

    void CopyBoxToEnd(int sourceIndex) => buffer.Add(buffer[sourceIndex]);

    /// <returns>Where they begin. Kerns of no amount are left out, but an empty script keeps its place.</returns>
    int Append(params ReadOnlySpan<MathBox> boxes)
    {
        var start = buffer.Count;
        foreach (ref readonly var box in boxes)
            if (box is { type: MathBoxType.Kern, shift: 0 }) AddKernIfAny(box.width);
            else buffer.Add(box);
        return start;
    }

    int AddContainer(MathBoxType type, int childStart, float width, float height, float depth) =>
        buffer.Add(MathBox.CreateContainer(type, childStart, buffer.Count - childStart, width, height, depth));

    /// <summary>Around the last boxes, unless there is only one.</summary>
    int AddMeasuredHBox(int childStart)
    {
        var boxes = buffer.boxes.Span[childStart..];
        if (boxes.Length < 2) return boxes.IsEmpty ? AddEmptyKern() : childStart;
        var (width, height, depth) = (0f, 0f, 0f);
        foreach (ref readonly var box in boxes)
            (width, height, depth) = (width + box.width, Math.Max(height, box.height - box.shift), Math.Max(depth, box.depth + box.shift));
        return AddContainer(MathBoxType.HBox, childStart, width, height, depth);
    }

    int AddRow(params ReadOnlySpan<MathBox> boxes) => AddMeasuredHBox(Append(boxes));

    /// <summary>From the top down.</summary>
    int AddColumn(float width, float height, float depth, params ReadOnlySpan<MathBox> boxes) =>
        AddContainer(MathBoxType.VBox, Append(boxes), width, height, depth);

    /// <summary>A box as it lies in a column.</summary>
    MathBox Placed(in MathBox box, float parentWidth, float offset)
    {
        var rest = parentWidth - offset - box.width;
        // A column would take the width of a bare space for room between its rows.
        if (Math.Abs(offset) < Tolerance && Math.Abs(rest) < Tolerance && box.type != MathBoxType.Kern) return box;
        return Box(AddContainer(MathBoxType.HBox, Append(Kern(offset), box, Kern(rest)), parentWidth, box.height, box.depth));
    }

    MathBox Centered(in MathBox box, float parentWidth) => Placed(box, parentWidth, (parentWidth - box.width) / 2);
}
