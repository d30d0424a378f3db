/*
 * Gives the player a first amount of currency, once. The controller checks the saved mark and the
 * amount, then creates a presenter for this one showing. The presenter sets the mark as the
 * opening animation begins, and the template builds the panel in the colours of the book.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The present with which a player's first such book begins.</summary>
public sealed class ThematicForCurrencyWelcomePackController(
    ThematicForCurrencyEventStorageModel storage, ThematicForCurrencySettingsProvider settings, Container container)
{
    public async Task ShowWelcomePack(CancellationToken token)
    {
        var count = settings.GetThematicForCurrencyCustomData().WelcomeGiftCurrencyCount;
        // The mark outlives the event, since ClearData leaves it alone, so later books don't give
        // the present again. With an amount below 1 nothing is shown and the mark stays unset, so
        // a later run that has a gift can still give it.
        if (storage.Data.IsWelcomePackShown || count < 1) return;
        using var presenter = container.Create<ThematicForCurrencyWelcomePackPresenter>();
        await presenter.Present([new() { RewardType = RewardType.ThematicCurrency, Value = count }], token);
    }
}

public sealed class ThematicForCurrencyWelcomePackPresenter(UIManager uiManager, GetItemAnalyticsService analytics, ThematicForCurrencyEventStorageModel storage)
    : WelcomePackRewardPresenter<ThematicForCurrencyWelcomePackPanel>(uiManager, analytics)
{
    /// <summary>Noted in the moment in which it is given: who leaves while it opens must not get it again.</summary>
    protected override Task PlayOpenAnimation(ThematicForCurrencyWelcomePackPanel view, IReadOnlyList<RewardData> rewards, CancellationToken token)
    {
        storage.MarkWelcomePackAsShown();
        return base.PlayOpenAnimation(view, rewards, token);
    }
}

/// <summary>The darkness behind it takes a little of the colour of its book.</summary>
public sealed class ThematicForCurrencyWelcomePackPanel : WelcomePackPanel;

sealed class ThematicForCurrencyWelcomePackTemplate() : WelcomePackTemplate<ThematicForCurrencyWelcomePackPanel>("sweets.welcome")
{
    protected override Node Build(ThematicForCurrencyWelcomePackPanel panel)
    {
        var root = base.Build(panel);
        root.Add(new ThematicForCurrencyPalletsContainer());
        // Clear until the palette supplies accent_color, which is laid on at an alpha of 0.28 so
        // that what lies behind still shows through.
        var tint = Kit.Box(UiRect.Fill(), Color.Clear).Colored("accent_color", alpha: 0.28f);
        tint.Add(new WindowGround());
        // Hung on the node of the canvas group and not on the root, so that what is done to the
        // group takes the tint along.
        panel.m_canvasGroup.Node.Add(tint);
        return root;
    }
}
