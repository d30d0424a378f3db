namespace Halvane;

/// <summary>Where the document of a text comes from.</summary>
enum DocumentOrigin : byte
{
    /// <summary>The text's own characters, of which there are too many.</summary>
    Source,
    External,

    /// <summary>Somebody else shows his document here and says when it has changed.</summary>
    View,
}
