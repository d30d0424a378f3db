namespace Halvane;

/// <summary>
/// The colour filters over a text. Those above a layer of a glyph make one matrix together, which is known by an index for as long as the
/// mesh lives; 0 is for none.
/// </summary>
sealed class ColorFilterStack
{
    const int RowNotAcquired = -2;

    /// <summary>From the lowest layer up.</summary>
    readonly List<FilterModifier> modifiers = [];
    readonly List<(ColorMatrix Matrix, int Row)> composed = [];
    (int Cluster, int Sequence, int Index)? last;

    public bool IsEmpty => !modifiers.Exists(static modifier => modifier.HasSpans);

    public void Register(FilterModifier modifier)
    {
        if (!modifiers.Contains(modifier)) modifiers.Add(modifier);
    }

    public void Unregister(FilterModifier modifier) => modifiers.Remove(modifier);

    /// <summary>A new mesh begins, or the last one is gone.</summary>
    public void BeginRebuild()
    {
        foreach (var (_, row) in composed)
            if (row >= 0) ColorMatrixAtlas.Instance.Release(row);
        composed.Clear();
        last = null;
        modifiers.Sort(static (a, b) => a.LayerSequence.CompareTo(b.LayerSequence));
    }

    /// <summary>What the filters above a layer do to a code point.</summary>
    public int ResolveIndex(int cluster, int belowSequence)
    {
        if (modifiers.Count == 0) return 0;
        if (last is { } known && (known.Cluster, known.Sequence) == (cluster, belowSequence)) return known.Index;

        var matrix = ColorMatrix.Identity;
        foreach (var modifier in modifiers)
            if (modifier.LayerSequence > belowSequence) modifier.AccumulateFilter(cluster, ref matrix);
        var index = matrix.IsIdentity ? 0 : Intern(matrix);
        last = (cluster, belowSequence, index);
        return index;
    }

    public int Intern(in ColorMatrix matrix)
    {
        for (var i = 0; i < composed.Count; i++)
            if (composed[i].Matrix == matrix) return i + 1;
        composed.Add((matrix, RowNotAcquired));
        return composed.Count;
    }

    public ColorMatrix GetMatrix(int index) => composed[index - 1].Matrix;

    /// <summary>For what only the shader can recolour; -1 when the atlas is full.</summary>
    public int GetAtlasRow(int index)
    {
        var (matrix, row) = composed[index - 1];
        if (row == RowNotAcquired) composed[index - 1] = (matrix, row = ColorMatrixAtlas.Instance.Acquire(matrix));
        return row;
    }

    /// <summary>Recolours the face that the generator has just made, unless a fill has seen to that.</summary>
    public void ApplyToFace(GlyphoraMeshGenerator generator)
    {
        if (!generator.fillClaimedThisGlyph) ApplyToFace(generator, GlyphoraMeshGenerator.DefaultFillSequence);
    }

    public void ApplyToFace(GlyphoraMeshGenerator generator, int sequence)
    {
        if (modifiers.Count == 0) return;
        var (index, face) = (ResolveIndex(generator.currentCluster, sequence), generator.faceBaseIdx);
        if (generator.font!.IsColor)
        {
            if (index != 0) generator.EnsureUvBuffer(3);
            if (generator.Uvs3 is null) return;
            foreach (ref var uv in generator.Uvs3.AsSpan(face, 4)) uv.Z = index == 0 ? 0 : GetAtlasRow(index) + 1;
        }
        // A gradient has its filter in its ramp.
        else if (index != 0 && (generator.Uvs3 is null || generator.Uvs3[face].W == PaintKind.Solid))
        {
            var matrix = GetMatrix(index);
            foreach (ref var color in generator.Colors.AsSpan(face, 4)) color = matrix.Transform(color);
        }
    }
}
