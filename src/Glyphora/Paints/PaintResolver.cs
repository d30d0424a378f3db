using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Finds the paints that one modifier's ranges ask for, and holds their rows in the ramp atlas. It answers from a copy of the provider, so
/// that it can do so on any thread, and tells its owner when a name that it met means something else.
/// </summary>
sealed class PaintResolver
{
    public const int NoRow = GradientRampAtlas.InvalidRow;

    static readonly Color32 MissingTexture = new(255, 0, 255);

    readonly CatalogSnapshot<PaintSwatch> snapshot = new();
    readonly Dictionary<Texture, (int Width, int Height)> textureDimensions = [];
    readonly HashSet<string> referencedNames = new(StringComparer.OrdinalIgnoreCase);
    readonly List<int> heldRampRows = [];
    readonly List<(Gradient Gradient, ColorMatrix Combined, int Row)> filteredRows = [];
    IPaintProvider? watched;
    Action? referencedChange;

    public void Watch(IPaintProvider? provider, Action onReferencedChange)
    {
        referencedChange = onReferencedChange;
        if (provider == watched) return;
        Unwatch();
        watched = provider;
        if (provider is not null) provider.Changed += OnWatchedChanged;
    }

    public void Unwatch()
    {
        if (watched is not null) watched.Changed -= OnWatchedChanged;
        watched = null;
    }

    /// <summary>On the main thread, before anything is resolved.</summary>
    public void PrepareForParallel(IPaintProvider? provider)
    {
        foreach (var texture in textureDimensions.Keys)
            if (texture.IsDestroyed) snapshot.MarkDirty();
        if (!snapshot.Prepare(provider, static swatch => swatch.name)) return;

        textureDimensions.Clear();
        foreach (var swatch in snapshot.Values)
            if (swatch.paint.source is { kind: PaintSourceKind.Texture, texture: { IsDestroyed: false } texture })
                textureDimensions[texture] = (texture.Width, texture.Height);
    }

    /// <summary>Passes over the first place if it is the paint's, also when that is empty. False when the paint was left out.</summary>
    public static bool PassLeading(ref ParameterReader reader, IPaintProvider? provider)
    {
        if (!reader.TryPeekOptional(out var token)) return true;
        var isPaint = token is ['#', ..] || !token.IsEmpty && (provider?.TryGet(token.ToString(), out _) == true || ColorParsing.TryParseNamed(token, out _));
        if (isPaint) reader.Next(out _);
        return isPaint;
    }

    /// <summary>Takes the next parameter if it is a paint, else goes by the authored one. False when there is neither.</summary>
    public bool TryResolveLeading(ref ParameterReader reader, in PaintRef authored, out TextPaint paint, out int rampRow)
    {
        if (reader.TryPeekOptional(out var token) && IsPaintToken(token))
        {
            reader.Next(out _);
            paint = ResolvePaint(token, out rampRow);
            return true;
        }
        rampRow = NoRow;
        paint = authored.IsDefault ? default : ResolvePaint(authored, out rampRow);
        return !authored.IsDefault;
    }

    public TextPaint ResolvePaint(ReadOnlySpan<char> token, out int rampRow)
    {
        Record(token);
        return Finalize(token is [not '#', ..] && snapshot.TryGet(token, out var swatch) ? TextPaint.FromSwatch(swatch) : TextPaint.FromLiteral(token), out rampRow);
    }

    public TextPaint ResolvePaint(in PaintRef reference, out int rampRow) =>
        reference.kind == PaintRefKind.Swatch
            ? ResolvePaint(reference.swatch, out rampRow)
            : Finalize(TextPaint.Resolve(reference, null), out rampRow);

    /// <summary>Remembers the token either way: a swatch of that name may come.</summary>
    public bool IsPaintToken(ReadOnlySpan<char> token)
    {
        Record(token);
        return !token.IsEmpty && (token[0] == '#' || snapshot.TryGet(token, out _) || ColorParsing.TryParseNamed(token, out _));
    }

    /// <summary>The row of a gradient that is tinted and then filtered. It is held for one mesh.</summary>
    public int AcquireFiltered(in Gradient gradient, Color32 tint, in ColorMatrix filter)
    {
        var combined = filter.Tinted(tint);
        foreach (var known in filteredRows)
            if (known.Combined == combined && known.Gradient.Equals(gradient)) return known.Row;
        var row = GradientRampAtlas.Instance.Acquire(gradient, combined);
        if (row != NoRow) filteredRows.Add((gradient, combined, row));
        return row;
    }

    public void ReleaseFilteredRows()
    {
        foreach (var known in filteredRows) GradientRampAtlas.Instance.Release(known.Row);
        filteredRows.Clear();
    }

    /// <summary>Lets go of all that was resolved.</summary>
    public void ResetResolution()
    {
        referencedNames.Clear();
        foreach (var row in heldRampRows) GradientRampAtlas.Instance.Release(row);
        heldRampRows.Clear();
        ReleaseFilteredRows();
    }

    /// <summary>Lets go of the provider that was copied.</summary>
    public void ReleaseSource() => snapshot.Release();

    TextPaint Finalize(TextPaint paint, out int rampRow)
    {
        rampRow = NoRow;
        if (paint.kind == PaintSourceKind.Texture)
        {
            if (paint.texture is null || !textureDimensions.TryGetValue(paint.texture, out var size))
                return TextPaint.Solid(MissingTexture);
            (paint.texWidth, paint.texHeight) = size;
        }
        else if (paint.kind == PaintSourceKind.Gradient)
        {
            rampRow = GradientRampAtlas.Instance.Acquire(paint.gradient);
            if (rampRow == NoRow) return TextPaint.Solid(paint.color);
            heldRampRows.Add(rampRow);
        }
        return paint;
    }

    void Record(ReadOnlySpan<char> name)
    {
        if (name is [not '#', ..]) referencedNames.GetAlternateLookup<ReadOnlySpan<char>>().Add(name);
    }

    void OnWatchedChanged(INamedCatalog<PaintSwatch> catalog, in NamedCatalogChange<PaintSwatch> change)
    {
        snapshot.MarkDirty();
        if (change.Concerns(referencedNames)) referencedChange?.Invoke();
    }
}
