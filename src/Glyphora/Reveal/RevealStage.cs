namespace Halvane;

/// <summary>When a range hides its text.</summary>
public enum RevealStage : byte
{
    /// <summary>The text keeps its room and isn't drawn.</summary>
    Mesh,

    /// <summary>The text isn't even shaped.</summary>
    Analysis,

    /// <summary>The lines are counted, and then broken again without the text.</summary>
    Layout,
}
