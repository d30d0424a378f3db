using Zarnock.Engine.UI;

namespace Zarnock.Game.Play.Hints;

/// <summary>What ends the lit part of the screen while the player chooses a cell.</summary>
public enum EHintRectElementType
{
    /// <summary>Its lower right corner.</summary>
    FadeUpLimiter = 0,
    /// <summary>Its upper left corner.</summary>
    FadeDownLimiter = 1,
}

public interface IHintRectElement
{
    EHintRectElementType ElementType { get; }
    UiRect RectTransform { get; }
}

/// <summary>Marks the screen's one limiter of a kind.</summary>
public sealed class HintRectElement(EHintRectElementType elementType) : UiComponent, IHintRectElement
{
    public EHintRectElementType ElementType => elementType;
    public UiRect RectTransform => Rect;
}
