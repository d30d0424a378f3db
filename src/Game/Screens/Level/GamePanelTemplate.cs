/*
 * Builds the node tree that the game screens of the level modes share. A mode derives from it,
 * names its panel and installer types, and supplies the title. Build first makes the controllers
 * and widgets, then hands them to the installer and the panel through their fields, and last puts
 * the same instances into the tree. Keyboard and LetterHint can be overridden where a mode needs
 * another way to enter letters or to choose one for a hint.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>What the levels of all modes look like: the board between its title and the keys.</summary>
abstract class GamePanelTemplate<TPanel, TInstaller> : Template<TPanel> where TPanel : BaseGamePanel, new() where TInstaller : BaseDefaultGamePlayInstaller, new()
{
    /// <summary>What the points of a league and the marks of mistakes leave a title.</summary>
    protected const float TitleWidth = 240;

    protected override Node Build(TPanel panel)
    {
        panel.m_panelAnimation = new UIAnimationAlpha(Kit.ArriveTime);
        panel.m_layerOrder = Kit.ScreenOrder;
        var (field, counter) = (new FieldTemplate().Create(), new FieldCounterControllerTemplate().Create());
        // LetterHint is passed on as a method and isn't called here, so an override takes effect
        // when the behaviour is made from it.
        var (hints, promotion) = (new HintControllerTemplate { LetterHint = LetterHint }.Create(), new InAppHintPromotionController());
        // These are the instances whose nodes go into the tree below. Replace one here and in the
        // tree alike, or the game would drive a controller that isn't on the screen.
        var installer = new TInstaller { m_fieldController = field, m_hintController = hints, m_hintPromotionController = promotion, m_fieldCounterController = counter };
        // The installer has to exist before this call, since an override may write parts of its
        // keyboard into it.
        var keyboard = installer.m_keyboardController = Keyboard(installer);
        var exitButton = Kit.IconButton("chevron-left", UiRect.Box(112, 112, 40, -56, Anchor.TopLeft), out var back).With<ExitGameplayButtonWidget>(out var exit);
        exitButton.Add(new BackKey(back));
        var settingsButton = Kit.IconButton("gear", UiRect.Box(112, 112, 172, -56, Anchor.TopLeft), out _).With<SettingsButtonWidget>(out var settings);
        (settings.m_isLevelState, settings.m_isLanguageChangeAvailable) = (true, false);
        var parts = new Node("Parts", rect: UiRect.Fill()) { new ScreenParts(ScreenPlace.Level) };
        var howToPlay = Kit.IconButton("question", UiRect.Box(112, 112, 40, 600, Anchor.BottomLeft), out _).With<TutorialCardsOpenButton>(out var cards);
        // A button that is added to the screen isn't known to the panel until it is listed here
        // too.
        panel.m_buttonWidgets = [exit, settings, cards];
        var (hintOffer, lasting) = (LevelOffers.Create(promotion), LevelOffers.Lasting());
        // This takes nodes out of what the line before made, so the two can't change places. The
        // booster is looked for among inactive nodes as well, because it may be switched off while
        // the screen is built.
        var offers = ImpulsiveRewardedBonusPlace.Create(UiRect.Box(340, 400, -220, 604, Anchor.BottomRight),
            promotion.m_hintOfferButtonWidget!.Node, lasting.FindBelow<SessionBoosterWidget>(inactive: true)!.m_pill.Node);
        var solved = LevelCompleted(panel.m_levelCompletedWidget = new());
        // LevelCompleted fills in m_button, so the panel can take it only after that call.
        panel.m_defaultButton = panel.m_levelCompletedWidget.m_button;
        return new Node(typeof(TPanel).Name, rect: UiRect.Fill())
        {
            new ObjectContext(),
            installer,
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            promotion,
            // It goes on below the keyboard, which leaves at the end.
            Kit.Skyline(ground: 560, Color.Clear).Colored("accent_color", 0.09f),
            field.Node,
            Title(),
            ComplexLevelProgressWidget.Create(out panel.m_complexLevelProgressWidget),
            Buttons([exitButton, parts, settingsButton], overBoard: [howToPlay, hintOffer, lasting, offers]),
            counter.Node,
            hints.Node,
            keyboard.Node,
            SubLevelCompletedWidget.Create(out panel.m_subLevelCompletedWidget),
            solved,
        }.Colored("ground_color");
    }

    /// <summary>What the player enters letters with. The installer is told of its parts.</summary>
    protected virtual AbstractKeyboardController Keyboard(TInstaller installer) => new KeyboardControllerTemplate().Create();

    protected virtual SelectLetterHintBehaviour LetterHint() => new();

    /// <summary>They make way when the level is solved, and those that lie over the board also while a cell is chosen for a hint.</summary>
    static Node Buttons(IEnumerable<Node> buttons, IEnumerable<Node> overBoard)
    {
        // Two groups, one inside the other: the outer one fades all the buttons, while the
        // activity source acts on those over the board alone. A hint can so put these away without
        // touching exit and settings.
        var (element, overBoardGroup) = (new FadingGamePanelElement(), new CanvasGroup());
        var activity = new CanvasGroupActivitySource { m_targetSource = overBoardGroup };
        return new("Buttons", rect: UiRect.Fill())
        {
            element,
            (element.m_canvasGroup = new CanvasGroup()),
            buttons,
            new Node("OverBoard", rect: UiRect.Fill()) { overBoardGroup, activity, new HintActivationListener { m_activity = activity }, overBoard },
        };
    }

    /// <summary>Tells which level it is.</summary>
    protected abstract Node Title();

    /// <summary>A title of one line.</summary>
    protected static Node Title(BaseQuoteProgressWidget name) => new("Title", rect: UiRect.Box(TitleWidth, 112, 0, -56, Anchor.Top))
    {
        name,
        (name.m_canvasGroup = new CanvasGroup()),
        Kit.Text("", 44, out name.m_progressText, FontWeight.Bold).OneLine().SizedAsBoard("title"),
    };

    /// <summary>
    /// It starts inactive. Once it is switched on, its touch area and its button fill the screen,
    /// so a tap anywhere goes to the button.
    /// </summary>
    static Node LevelCompleted(LevelCompletedWidget widget) => new("Solved", active: false, rect: UiRect.Fill())
    {
        widget,
        new TouchArea(),
        (widget.m_button = new Button { Transition = ControlTransition.None }),
    };
}
