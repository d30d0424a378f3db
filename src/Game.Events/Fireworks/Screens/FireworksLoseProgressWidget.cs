using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>Shows the marks that a lost level is about to put out.</summary>
public sealed class FireworksLoseProgressWidget : UiComponent
{
    [Wired] internal FireworksMarksWidget m_marks = null!;

    [Inject] FireworksDataModel Model { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;

    public static Node Create(out FireworksLoseProgressWidget widget)
    {
        widget = new();
        var marks = FireworksKit.Marks(out widget.m_marks);
        marks.Add(widget);
        return marks;
    }

    public void Show() => m_marks.ShowWarning(Model.Data.CurrentProgress, Provider.GetLevelsToActivateBooster());
}
