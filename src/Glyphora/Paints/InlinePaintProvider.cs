namespace Halvane;

/// <summary>Paints that only one modifier knows.</summary>
public sealed partial class InlinePaintProvider : InlineNamedCatalog<PaintSwatch>, IPaintProvider
{
    protected override string? GetEntryName(PaintSwatch entry) => entry.name;
}
