/*
 * Shows the farewell of the campaign: a count of its levels, and portraits that pop in one by one.
 * The template lays the portraits out in rows of four and stores their nodes in m_people, which
 * ShowPanel shrinks and then animates. The button calls CampaignFarewell.End, which saves the
 * present count, so that the popup is not queued again until the campaign has more levels.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Everybody whose sayings the player has found comes to the door, one after the other.</summary>
public sealed class CampaignFarewellPanel : StackablePanel
{
    const float Step = 0.09f;

    [Wired] internal UIButtonWidget m_stayButton = null!;
    [Wired] internal Glyphora m_countText = null!;
    internal Node[] m_people = [];

    [Inject] EndlessLevelsCountProvider Campaign { get; set; } = null!;
    [Inject] CampaignFarewell Farewell { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_countText.SetText(Terms.Translate("farewell.count", Campaign.GetMaxLevelsCount()));
        base.ShowPanel(showInstant);
        Subscribe(m_stayButton.EventButtonClick, _ =>
        {
            Farewell.End();
            OnClosePanel(EStackablePanelCloseAction.Close);
        });

        Audio.PlaySound("won").Forget();
        var arrival = new Sequence(this).AppendPause(Kit.ArriveTime);
        foreach (var person in m_people)
        {
            // All are shrunk at once, before the first arrives. Each then waits one Step more than
            // the one before: the third pops in 3 × 0.09 = 0.27 after the opening pause. The
            // callback starts a tween of its own, which needs the id so that HidePanel can stop it
            // too.
            person.Shrunk();
            arrival.AppendPause(Step).Append(() => person.DOScale(Kit.PopIn()).SetId(this));
        }
    }

    public override void HidePanel(bool hideInstant)
    {
        // Ends the sequence and the pop-ins under way, so that nobody else arrives while the panel
        // hides.
        Tweens.Kill(this);
        base.HidePanel(hideInstant);
    }
}

sealed class CampaignFarewellPanelTemplate : Template<CampaignFarewellPanel>
{
    const int PerRow = 4;
    const float Size = 172, Gap = 22;

    protected override Node Build(CampaignFarewellPanel panel)
    {
        panel.m_people = [.. Townsperson.All.Select(Portrait)];
        // Rounds up, so that a last row that isn't full counts: 9 people give (9 + 3) / 4 = 3
        // rows.
        var rows = (panel.m_people.Length + PerRow - 1) / PerRow;
        var stay = Kit.MainButton("farewell.stay", out var button).With(out panel.m_stayButton);
        stay.Add(new BackKey(button));
        // No gap follows the last row or column, hence the subtraction: 3 rows are 3 × 194 − 22 =
        // 560 high, and 4 columns 754 wide.
        return Kit.Popup(panel,
            new Node("People", rect: UiRect.Box(100, rows * (Size + Gap) - Gap))
            {
                new Node("Row", rect: UiRect.Box(PerRow * (Size + Gap) - Gap, rows * (Size + Gap) - Gap)) { panel.m_people },
            },
            Kit.Title("farewell.title"),
            Kit.Text("", 48, out panel.m_countText, FontWeight.Bold, Kit.Teal, UiRect.Box(100, 60)),
            Kit.Note("farewell.text", lines: 4),
            stay);
    }

    /// <summary>
    /// Places the centre of a portrait, measured from the top left corner, with y negative going
    /// down. Index 5 is column 1 of row 1, so x = 194 + 86 = 280 and y = −280. The row relies on
    /// whole-number division before the multiplication.
    /// </summary>
    static Node Portrait(Townsperson person, int index) =>
        new(person.Name, rect: UiRect.Box(Size, Size, index % PerRow * (Size + Gap) + Size / 2, -(index / PerRow * (Size + Gap) + Size / 2), Anchor.TopLeft, Anchor.Center))
        {
            new Shape { Sprite = person.Portrait, Corners = Corners.Round, RaycastTarget = false },
        };
}
