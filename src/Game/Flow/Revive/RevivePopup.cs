using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Defeat;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>What going on costs.</summary>
public enum RevivePopupState
{
    /// <summary>A video, or skip-its where they are taken.</summary>
    Default = 0,
    FreeByBooster = 1,
    FreeBySkipIt = 2,
}

/// <summary>Offers to go on with a lost level, in the cheapest way that the player has.</summary>
public abstract class RevivePopup : LosePopupWithCurrency
{
    [Wired] internal Glyphora m_headerText = null!;

    [Wired] internal InAppProductReviveWidget m_reviveWidget = null!;
    [Wired] internal UIButtonWidget m_reviveButton = null!, m_freeReviveButton = null!;
    [Wired] internal SkipItButtonWidget m_skipItReviveButton = null!;
    [Wired] internal SkipItsCounterWidget m_skipItsCounterWidget = null!;
    [Wired] internal Node m_skipItsRoot = null!;
    [Wired] internal CanvasGroup m_giveUpFadeGroup = null!;
    internal TweenFadeParameters m_showGiveUpParameters = TweenSets.Fade(0, 1, Kit.ArriveTime);

    [Inject] readonly ReviveProcessorsContainer m_reviveProcessorsContainer = null!;
    [Inject] readonly LostLevels m_lostLevels = null!;
    [Inject] readonly IGameBoosterCore m_gameBoosterCore = null!;
    [Inject] readonly ISkipItsCounter m_skipItsCounter = null!;
    [Inject] readonly ISkipItPlacementProvider m_skipItPlacementProvider = null!;

    public RevivePopupState PopupState { get; private set; }

    protected virtual bool ShowGiveUpButtonAtStart => true;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_headerText.SetText(m_reviveProcessorsContainer.GetRegisteredProcessors().OrderBy(static processor => processor.Order).LastOrDefault()?.GetReviveHeader() ?? "");
        ShowOffers();
        m_reviveWidget.Initialize();
        // A single try needs no picture.
        m_reviveWidget.Node.ActiveSelf = m_reviveProcessorsContainer.GetRequiredProcessors() is not [{ ReviveResourceType: EReviveResourceType.Mistakes }];
        m_giveUpButton.SetText(GiveUpText);
        if (ShowGiveUpButtonAtStart) FadeIn(m_giveUpFadeGroup, m_showGiveUpParameters);
    }

    /// <summary>It says where it leads.</summary>
    protected string GiveUpText => Data?.IsRestartInclude == true ? m_lostLevels.GetRestartText(Data.LevelData) : Terms.Translate("revive.no_thanks");

    protected void FadeIn(CanvasGroup group, TweenFadeParameters parameters)
    {
        group.Node.ActiveSelf = true;
        group.DOFade(parameters, reset: true).SetId(this);
    }

    void ShowOffers()
    {
        var takesSkipIts = m_skipItPlacementProvider.IsSkipItAvailableAtPlacement(SkipItPlacementType.Revive);
        PopupState = m_gameBoosterCore.IsGameBoosterActive(EGameBoosterType.FreeRevive) ? RevivePopupState.FreeByBooster
            : takesSkipIts && m_skipItsCounter.IsFreeSkipItAvailable ? RevivePopupState.FreeBySkipIt
            : RevivePopupState.Default;

        Offer(m_reviveButton, PopupState == RevivePopupState.Default, RevivePopupAction.Revive);
        Offer(m_freeReviveButton, PopupState == RevivePopupState.FreeByBooster, RevivePopupAction.FreeRevive);
        Offer(m_skipItReviveButton, takesSkipIts && PopupState != RevivePopupState.FreeByBooster, RevivePopupAction.SkipItRevive);
        m_skipItsRoot.ActiveSelf = takesSkipIts && PopupState == RevivePopupState.Default;
        m_skipItsCounterWidget.ShopRequestPlacement = Data?.PopupId ?? "";
        if (PopupState == RevivePopupState.FreeBySkipIt) m_skipItReviveButton.SetFreeSkipItState();
        else if (m_skipItPlacementProvider.TryGetSkipItsNeededCount(SkipItPlacementType.Revive, out var count)) m_skipItReviveButton.SetSkipItsCounter(count);
        m_defaultButton = Node.FindAllBelow<Button>(inactive: true).Find(static button => button.Node.ActiveSelf);
    }

    void Offer(UIButtonWidget button, bool isOffered, RevivePopupAction action)
    {
        button.Node.ActiveSelf = isOffered;
        button.AddListener(() => OnPopupAction(action));
    }

    internal Node BuildHeader(UiRect? rect = null) => Kit.Text("", 64, out m_headerText, FontWeight.ExtraBold, rect: rect ?? UiRect.Box(100, 90)).OneLine();

    internal Node[] BuildOffers() =>
    [
        new("Restored", rect: (m_reviveWidget = CreateReviveWidget()).m_itemsContainer = UiRect.Box(100, 96))
        {
            m_reviveWidget,
            (m_reviveWidget.m_layoutGroup = new RowLayout { Alignment = Anchor.Center }),
        },
        Kit.SecondButton(UiRect.Box(100, 170), out _, NoticeLabel.OneMoreTry()).With(out m_reviveButton),
        Kit.SecondButton(UiRect.Box(100, 170), out _, Kit.IconText("gift", "play.one_more_try")).With(out m_freeReviveButton),
        SkipItButtonWidget.Create(UiRect.Box(100, 170), "skipit.use", out m_skipItReviveButton),
        m_skipItsRoot = new("Tickets", rect: UiRect.Box(100, 96))
        {
            SkipItsCounterWidget.Create(UiRect.Box(SkipItsCounterWidget.Width, 96), SkipItPlacementType.Revive, shopRequestPlacement: "", priority: 1, out m_skipItsCounterWidget,
                Kit.Paper),
        },
    ];

    /// <summary>The note under the heading says in words what the pictures show.</summary>
    InAppProductReviveWidget CreateReviveWidget() => new()
    {
        m_reviveText = m_noteText, m_reviveTextFormatKey = "revive.note", m_sizeDataList = [new(1, 1, 0), new(2, 1, 20), new(3, 0.9f, 10)],
    };

    /// <summary>A way to decline that is not seen at first.</summary>
    internal static Node BuildDecline(out UIButtonWidget button, out CanvasGroup group, UiRect? rect = null)
    {
        var node = Kit.PlainButton(rect ?? UiRect.Box(100, 150), out _, Kit.ButtonText("", Kit.Teal)).With(out button).Priced().PressedByBackKey();
        node.Add(group = new CanvasGroup());
        node.ActiveSelf = false;
        return node;
    }
}

/// <summary>The plain offer.</summary>
public sealed class MainRevivePopup : RevivePopup;

sealed class MainRevivePopupTemplate : Template<MainRevivePopup>
{
    protected override Node Build(MainRevivePopup popup) => popup.Build(Kit.Badge("cross-bold", Kit.Coral),
    [
        popup.BuildHeader(),
        .. popup.BuildStakes(),
        popup.m_priceRoot = OutOfMistakesTemplates.Note(),
        .. popup.BuildOffers(),
        RevivePopup.BuildDecline(out popup.m_giveUpButton, out popup.m_giveUpFadeGroup),
    ]);
}
