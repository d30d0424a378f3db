using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;

namespace Zarnock.Game.Screens;

/// <summary>Keeps a text within the sizes that belong to the size of the board.</summary>
public sealed class TextSizeChangerWidget : UiComponent
{
    [Wired] internal Glyphora m_targetText = null!;
    internal string m_id = "";

    [Inject] FieldSizeController FieldSizeController { get; set; } = null!;

    protected override void OnAwake()
    {
        FieldSizeController.OnFieldSizeChanged += OnFieldSizeChanged;
        OnFieldSizeChanged();
    }

    protected override void OnDestroyed() => FieldSizeController.OnFieldSizeChanged -= OnFieldSizeChanged;

    void OnFieldSizeChanged()
    {
        if (FieldSizeController.GetCurrentConfig().GetTextSizeData(m_id) is { } size)
            (m_targetText.MinFontSize, m_targetText.MaxFontSize) = (size.MinFontSize, size.MaxFontSize);
    }
}
