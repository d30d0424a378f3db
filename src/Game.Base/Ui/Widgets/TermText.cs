using Halvane;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Keeps a label in the player's language, until somebody has it show another text.</summary>
public sealed class TermText(Glyphora label, string term) : UiComponent
{
    protected override void OnEnabled()
    {
        Terms.Changed.Add(Show);
        Show();
    }

    protected override void OnDisabled() => Terms.Changed.Remove(Show);

    void Show()
    {
        if ((label.TextOverride & TextOverrideSource.SetText) != 0) return;
        label.Text = Terms.Translate(term);
        // What is as wide as its text was measured with the old one.
        if (Node.GetComponent<ManualPreferredSizeFitter>() is not null) Node.Parent?.GetComponent<ManualLayoutGroup>()?.Recalculate();
    }
}
