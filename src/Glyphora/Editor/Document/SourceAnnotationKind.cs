namespace Halvane;

public enum SourceAnnotationKind : byte
{
    /// <summary>Markup with a modifier: the only kind that commands add, cut and extend.</summary>
    Style,

    /// <summary>Markup that stands for a text of its own, as an object or an escaped character does. It is there whole or not at all.</summary>
    Replacement,

    /// <summary>Markup without a modifier, kept as it was written.</summary>
    Protection,
}
