/*
 * Colours and bolds a range of a label's text, and runs a callback when a click lands inside it.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

/// <summary>Some words of a text that stand out, and can be clicked.</summary>
sealed class ClickableLink(Glyphora label, (int Start, int End) range, Action clicked) : Component
{
    protected override void OnAwake()
    {
        label.RaycastTarget = true;
        label.Styles.Add(Style.Range(new ColorModifier { Color = (Color32)Kit.Teal }, range.Start, range.End));
        label.Styles.Add(Style.Range(new BoldModifier(), range.Start, range.End));
        label.TextClicked += OnClicked;
    }

    void OnClicked(TextPointerEvent click)
    {
        // End is exclusive: with a range from 5 to 9, clusters 5 to 8 count and 9 does not.
        if (click.Hit is { hit: true, cluster: var place } && place >= range.Start && place < range.End) clicked();
    }
}
