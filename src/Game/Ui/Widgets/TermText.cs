/*
 * Writes the term's translation into the label on enabling and at each Terms.Changed; enabling
 * also catches up on changes missed while disabled.
 */
using Halvane;
using Zarnock.Engine.UI;
using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Keeps a label in the player's language.</summary>
public sealed class TermText(Glyphora label, string term) : UiComponent
{
    protected override void OnEnabled()
    {
        Terms.Changed.Add(Show);
        Show();
    }

    protected override void OnDisabled() => Terms.Changed.Remove(Show);

    void Show() => label.SetText(Terms.Translate(term));
}
