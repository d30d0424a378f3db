/*
 * Builds the node tree of the digging screen and fills the panel's fields with the parts it needs.
 * Parts that are used in more than one place are made before the tree: both grids get the same
 * pickaxe and the same notice, and the widgets also go into the list that the panel initializes
 * and disposes.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The pit in the sand; above it the way to the chest, below it the words to look for.</summary>
sealed class WordsExcavationEventPanelTemplate : Template<WordsExcavationEventPanel>
{
    /// <summary>
    /// Measured from the top edge to the pit's centre: with a height of 1080 the pit reaches from
    /// 610 to 1690, just above the goals at 1700.
    /// </summary>
    const float PitMiddle = -1150;

    static readonly Color s_sand = Color.Hex("EEDDBE");

    protected override Node Build(WordsExcavationEventPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime / 2), Kit.ScreenOrder);
        // The pickaxe is added to the screen itself and not to the pit, so the pit's mask doesn't
        // cut off its swing.
        var (stages, counter, offer, pick) =
            (new WordsExcavationStagesController(), new WordsExcavationCounterPresenter(), new WordsExcavationOfferButonPresenter(), new WordsExcavationPickView());
        var bubble = EventKit.Bubble("dig.no_pickaxes", UiRect.Box(880, 170, 0, 350, Anchor.Bottom), out var notice);
        var close = Kit.IconButton("cross", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out var back).With(out panel.m_closePanelButton);
        close.Add(new BackKey(back));
        // The goals are created inside this list, so it must be filled before the tree below calls
        // their Build.
        panel.m_widgets = [stages, counter, offer, notice, panel.m_goals = new()];
        return new("WordsExcavationEventPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Skyline(ground: 0, s_sand, y: -232, anchor: 1),
            Sand(),
            Kit.Title("dig.title", UiRect.Row(104, -170, left: 60, right: 60), size: 76),
            EventKit.Timer(UiRect.Row(56, -280), out panel.m_timer),
            stages.Build(UiRect.Row(140, -390, left: 70, right: 130)),
            new Node("Pit", rect: UiRect.Box(1080, 1080, 0, PitMiddle, Anchor.Top, Anchor.Center))
            {
                new RectMask(),
                Field(out panel.m_firstField),
                Field(out panel.m_secondField),
            },
            panel.m_goals.Build(UiRect.Row(212, -1700, left: 40, right: 40)),
            new Node("Pickaxes", rect: UiRect.Row(136, 190, 0))
            {
                new RowLayout { Alignment = Anchor.Center, Spacing = 24 }, counter.Build(UiRect.Box(300, 136)), offer.Build(96),
            },
            Kit.IconButton("question", UiRect.Box(96, 96, -156, -56, Anchor.TopRight), out _).With(out panel.m_infoPopupButton),
            close,
            pick.Build(),
            bubble,
        };

        static Node Sand()
        {
            var sand = Kit.Box(UiRect.Fill(top: 630), s_sand);
            sand.Add(WindowGround.Foot);
            return sand;
        }

        // The controller stays awake while its grid is away.
        Node Field(out WordsExcavationFieldController field)
        {
            // The controller gets its view, pickaxe and notice here, before the view is built in
            // the next line.
            field = new() { m_fieldView = new(), m_pickView = pick, m_infoPopupWidget = notice };
            // Both grids fill the same masked square. One up to 1080 wide that stands 1200 aside
            // begins 660 from the middle, past the mask's edge at 540, and so can't be seen.
            return new("Stage", rect: UiRect.Fill()) { field, field.m_fieldView.Build() };
        }
    }
}
