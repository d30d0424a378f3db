/*
 * Drives the popup stack and the offers queue together and compares the order in which popups
 * appear. Both work on the same UI manager, allowance and popup provider, and the stack also holds
 * the queue, so each can make the other wait. A popup writes its name to s_shown when it
 * initializes, and tests step the host some frames before reading that list. Run plays the stack
 * to its end, while offers are started by a direct call or by a signal whose subscribers supply
 * them.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Ui;

/// <summary>Which popups the menu shows, and in which order: those of the stack and the offers.</summary>
public sealed class PopupOrderTests : IDisposable
{
    /// <summary>
    /// Static because the popups are built by templates and have no way to the test object. The
    /// constructor empties it, as it outlives a single test.
    /// </summary>
    static readonly List<string> s_shown = [];

    /// <summary>
    /// Room for popups without limit until a test lowers Left. Offers and stacked popups draw on
    /// the same number.
    /// </summary>
    sealed class Allowance : IPopupAllowance
    {
        public int Left { get; set; } = int.MaxValue;
        public bool HasRoom => Left > 0;
        public bool HasRoomForOffer => HasRoom;
        public void Spend() => Left--;
    }

    sealed class Named(string name, bool fails = false) : UIPanelData
    {
        public string Name => name;
        public bool Fails => fails;
    }

    abstract class Popup : StackablePanelWithData<Named>
    {
        public override void Initialize(UIPanelData? data)
        {
            base.Initialize(data);
            // Comes before the name is noted, so a failed popup leaves no trace in s_shown. Data
            // is read only after the base call has received it.
            if (Data!.Fails) throw new InvalidOperationException("no popup");
            s_shown.Add(Data.Name);
        }

        /// <summary>
        /// Lets a test end a popup in the way a button on it would, with the action that the stack
        /// is to react to.
        /// </summary>
        public void Close(EStackablePanelCloseAction action = EStackablePanelCloseAction.Close) => OnClosePanel(action);
    }

    /// <summary>
    /// Separate types, because stack and queue refer to a popup by the id of its panel type.
    /// </summary>
    sealed class PopupA : Popup;
    sealed class PopupB : Popup;
    sealed class PopupC : Popup;
    sealed class PopupD : Popup;

    sealed class ATemplate : Template<PopupA> { protected override Node Build(PopupA panel) => new("A") { panel }; }
    sealed class BTemplate : Template<PopupB> { protected override Node Build(PopupB panel) => new("B") { panel }; }
    sealed class CTemplate : Template<PopupC> { protected override Node Build(PopupC panel) => new("C") { panel }; }
    sealed class DTemplate : Template<PopupD> { protected override Node Build(PopupD panel) => new("D") { panel }; }

    readonly TestFolder m_folder = new();
    readonly UiHost m_host = new();
    readonly SignalBus m_signals;
    readonly PopupsQueueModule m_offers;
    readonly PopupStackManager m_stack;
    readonly TutorialProgressProvider m_tutorials = new();
    readonly Allowance m_allowance = new();
    readonly PopupStackProvider m_provider = new();

    public PopupOrderTests()
    {
        s_shown.Clear();
        m_signals = m_host.Container.Signals;
        m_signals.Declare<PopupTriggerSignal>(SignalRule.Optional);
        m_signals.Declare<ForceUpdatePopupQueueSignal>(SignalRule.Optional);
        m_signals.DeclareGameplaySignals();
        var (stackStorage, offerStorage) = (new PopupStuckStorageModel(), new PopupsQueueDataModel());
        // Nothing is loaded from a save here, so both storages are marked as loaded by hand.
        stackStorage.Loaded.Value = offerStorage.Loaded.Value = true;
        var config = new PopupsQueueConfig();
        // One category has a cooldown of 60 seconds, and the other two share priority 20, so that
        // a tie can be tested. A category without a row here is reported as an error.
        config.SetJsonToConfig("popups_queue_parameters",
            """
            [{"PopupsCategoryType":0,"Priority":10,"QueueCapacity":1,"CooldownSeconds":60},
             {"PopupsCategoryType":3,"Priority":20,"QueueCapacity":2,"CooldownSeconds":0},
             {"PopupsCategoryType":1,"Priority":20,"QueueCapacity":1,"CooldownSeconds":0}]
            """);
        // Built before the stack, which takes the queue as an argument.
        m_offers = new(m_host.Ui, config, offerStorage, m_allowance, m_provider, m_signals);
        m_offers.Initialize();
        m_stack = new(new PopupStackConfig(), stackStorage, m_provider, m_host.Ui, [m_tutorials], m_offers, m_allowance, m_host.Game.Time);
    }

    public void Dispose()
    {
        m_host.Dispose();
        m_folder.Dispose();
    }

    string IdOf<T>() where T : AbstractUiPanel => m_host.Ui.GetGuidByPanelType<T>();

    /// <summary>
    /// The defaults make an ordinary popup that respects cooldown, priority and size limit, and
    /// each flag lifts one of these. With force the popup goes through ForceShowPopup and appears
    /// without a call to ShowPopups.
    /// </summary>
    void Stack<T>(string name, int priority, bool now = false, bool first = false, bool always = false, bool fails = false, bool force = false) where T : Popup
    {
        var popup = new PopupStackData
        {
            PanelGuid = IdOf<T>(), PanelData = new Named(name, fails), Priority = priority, IgnoreCooldown = now, IgnorePriority = first, IgnoreSizeLimit = always,
        };
        if (force) m_stack.ForceShowPopup(popup);
        else m_stack.AddPopupToStack(popup);
    }

    /// <summary>Shows what is due and closes each popup in turn.</summary>
    string Run(EStackablePanelCloseAction action = EStackablePanelCloseAction.Close)
    {
        s_shown.Clear();
        // Not awaited: it goes on while the loop below steps the frames and closes what it shows.
        _ = m_stack.ShowPopups();
        // Each round gives a popup 8 frames to appear and then closes it if there is one. Six
        // rounds are more than any test here needs, and the assert after the loop catches a stack
        // that is still busy.
        for (var i = 0; i < 6; i++)
        {
            m_host.Step(8);
            m_host.Ui.TryGetPanel<Popup>()?.Close(action);
        }
        Assert.False(m_stack.IsPopupShowing);
        return string.Join(" ", s_shown);
    }

    [Fact]
    public void The_most_important_popups_come_first_and_few_at_a_time()
    {
        Stack<PopupA>("A", 5);
        Stack<PopupB>("B", 10);
        Stack<PopupC>("C", 1, first: true);
        Stack<PopupD>("D", 0, always: true);
        // Is not shown in any of the runs below, in spite of the highest priority.
        Stack<PopupA>("dropped", 50);
        // C and D go ahead of A and B although their numbers are lower, because of their flags.
        // The cooldown that follows leaves the second run empty.
        Assert.Equal("D C", Run());
        Assert.Equal("", Run());
        // Ignores the cooldown, so it comes at once while A and B go on waiting.
        Stack<PopupC>("C", 0, now: true);
        Assert.Equal("C", Run());
        m_stack.CancelStackCooldown();
        // A is still in the stack but does not follow in this run. It appears once the cooldown
        // has been cancelled again.
        Assert.Equal("B", Run(EStackablePanelCloseAction.Play));
        m_stack.CancelStackCooldown();
        Assert.Equal("A", Run());
    }

    [Fact]
    public void What_has_no_room_between_two_levels_waits_except_for_what_the_player_asks_for()
    {
        // Room for a single popup. B takes it although A has the higher priority, since B ignores
        // the size limit. A then stays in the stack until the last run of this test.
        m_allowance.Left = 1;
        Stack<PopupA>("A", 5, now: true);
        Stack<PopupB>("B", 4, now: true, always: true);
        Assert.Equal("B", Run());
        Assert.Equal("", Run());
        // A forced popup needs no room, as Left is used up by now.
        Stack<PopupC>("C", 0, force: true);
        Assert.Equal("C", Run());

        // Of the two offers, the one marked Always gets through without room.
        m_offers.ShowPopups(new PopupInfo(PopupCategoryType.SessionBooster, 1, IdOf<PopupB>(), new Named("booster")),
            new PopupInfo(PopupCategoryType.SessionBooster, PopupInfo.Always, IdOf<PopupD>(), new Named("gift")));
        m_host.Step(15);
        Assert.Equal("gift", s_shown[^1]);
        m_host.Ui.HidePanel<PopupD>();
        m_host.Step(15);
        Assert.False(m_offers.HasActivePopups.CurrentValue);
        // With room again, A comes without being added a second time.
        m_allowance.Left = 1;
        Assert.Equal("A", Run());
    }

    [Fact]
    public void A_popup_that_fails_or_is_hidden_by_others_lets_the_next_one_follow()
    {
        // Throws in Initialize. The stack has to pass over it, or B and C would wait for a popup
        // that never opened.
        Stack<PopupA>("A", 3, always: true, fails: true);
        Stack<PopupB>("B", 2, always: true);
        Stack<PopupC>("C", 1, always: true);
        _ = m_stack.ShowPopups();
        m_host.Step(15);
        // Hidden through the UI manager and not by its own Close, so no close action reaches the
        // stack. It must still notice that the popup is gone and show C.
        m_host.Ui.HidePanel<PopupB>();
        m_host.Step(10);
        Assert.Equal(["B", "C"], s_shown);
    }

    [Fact]
    public void Forced_popups_take_their_place_and_wait_for_tutorials()
    {
        m_tutorials.TutorialIsProgress.Value = true;
        Stack<PopupA>("A", 5, force: true);
        Stack<PopupD>("taken back", 5, force: true);
        // Taken out while the tutorial still holds it back, so it must not appear afterwards.
        m_stack.RemovePopupFromStack(IdOf<PopupD>());
        m_host.Step(8);
        Assert.Empty(s_shown);
        m_tutorials.TutorialIsProgress.Value = false;
        m_host.Step(8);
        Stack<PopupB>("B", 1, force: true);
        Stack<PopupC>("C", 9, force: true);
        // A was shown when the tutorial ended, and Run empties the list at its start, so its name
        // is put in front by hand. C precedes B because 9 is higher than 1, although B was forced
        // first.
        Assert.Equal("A C B", "A " + Run());
    }

    [Fact]
    public void Offers_come_by_category_and_each_after_the_last_is_gone()
    {
        // Closing the shop makes the queue fire this signal, and the handler adds its candidates
        // to it. The queue then chooses: the booster fails to open, 80 beats 50 among the offers,
        // and the last category has no config.
        m_signals.Subscribe<PopupTriggerSignal>(signal =>
        {
            Assert.Equal(PopupTriggerType.ShopClosedInMenu, signal.TriggerType);
            signal.AddPopupInfo(new(PopupCategoryType.Offer, 50, IdOf<PopupA>(), new Named("offer")));
            signal.AddPopupInfo(new(PopupCategoryType.Offer, 80, IdOf<PopupB>(), new Named("better offer")));
            signal.AddPopupInfo(new(PopupCategoryType.SessionBooster, 1, IdOf<PopupC>(), new Named("booster", fails: true)));
            signal.AddPopupInfo(new(PopupCategoryType.Ferrowisp, 1, IdOf<PopupD>(), new Named("of no known category")));
        });
        m_signals.Fire(new ShopClosedSignal(FromMenu: true));
        m_host.Step(15);
        Assert.Equal((true, "better offer"), (m_offers.HasActivePopups.CurrentValue, string.Join(" ", s_shown)));
        // Looks for exactly one equal message, so other errors, such as that of the failing
        // booster, do not disturb it.
        Assert.Single(m_host.Errors, "No config for offers queue type 'Ferrowisp'");
        m_host.Ui.HidePanel<PopupB>();
        m_host.Step(15);
        // The weaker offer of 50 does not follow when the better one is gone.
        Assert.False(m_offers.HasActivePopups.CurrentValue);

        // The 60 seconds of the offer category have not passed, so even 150 is refused. Always
        // gets past the cooldown.
        m_offers.ShowPopups(new PopupInfo(PopupCategoryType.Offer, 150, IdOf<PopupA>(), new Named("too soon")),
            new PopupInfo(PopupCategoryType.Offer, PopupInfo.Always, IdOf<PopupB>(), new Named("always")));
        m_host.Step(15);
        m_host.Ui.HidePanel<PopupB>();
        m_host.Step(15);
        Assert.Equal(["better offer", "always"], s_shown);
    }

    [Fact]
    public void Of_two_equally_important_categories_the_first_goes_on_before_the_other_begins()
    {
        // Both categories have priority 20. The second booster comes before the pass because the
        // category that has begun is finished first, not because of the order of the arguments.
        m_offers.ShowPopups(new PopupInfo(PopupCategoryType.SessionBooster, 2, IdOf<PopupA>(), new Named("booster")),
            new PopupInfo(PopupCategoryType.VipSubscription, 1, IdOf<PopupB>(), new Named("pass")),
            new PopupInfo(PopupCategoryType.SessionBooster, 1, IdOf<PopupC>(), new Named("another booster")));
        m_host.Step(15);
        m_host.Ui.HidePanel<PopupA>();
        m_host.Step(15);
        m_host.Ui.HidePanel<PopupC>();
        m_host.Step(15);
        Assert.Equal(["booster", "another booster", "pass"], s_shown);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_offer_and_what_the_player_asks_for_come_one_after_another(bool isOfferFirst)
    {
        void Offer() => m_offers.ShowPopups(new PopupInfo(PopupCategoryType.Offer, PopupInfo.Always, IdOf<PopupB>(), new Named("gift")));
        if (isOfferFirst)
        {
            Offer();
            m_host.Step(15);
        }
        Stack<PopupA>("asked for", 0, force: true);
        // No frame has passed since the popup was forced, so it is not open yet and the gift still
        // goes first. That is why both cases expect the same order.
        if (!isOfferFirst) Offer();
        m_host.Step(15);
        Assert.Equal(["gift"], s_shown);
        m_host.Ui.HidePanel<PopupB>();
        m_host.Step(15);
        Assert.Equal(["gift", "asked for"], s_shown);
        m_host.Ui.HidePanel<PopupA>();
        m_host.Step(15);

        // Tries two ways to withdraw a forced popup while the gift keeps it waiting. Each round
        // adds one more "gift" to the list, and "called off" must not turn up once the gift is
        // hidden.
        foreach (var callOff in (Action[])[() => m_stack.CancelShowingPopups(resetCooldown: false, closeCurrentPopup: true), () => m_stack.RemovePopupFromStack(IdOf<PopupA>())])
        {
            Offer();
            Stack<PopupA>("called off", 0, force: true);
            m_host.Step(15);
            callOff();
            m_host.Ui.HidePanel<PopupB>();
            m_host.Step(15);
        }
        Assert.Equal((false, "gift asked for gift gift"), (m_stack.IsPopupShowing, string.Join(" ", s_shown)));
    }

    [Fact]
    public void What_the_player_has_just_bought_comes_at_once_even_after_a_popup_that_was_in_the_way()
    {
        m_signals.Subscribe<PopupTriggerSignal>(signal => signal.AddPopupInfo(new(PopupCategoryType.Offer, PopupInfo.Always, IdOf<PopupA>(), new Named("gift"))));
        // The flag sits on the provider that queue and stack share. The forced update has to bring
        // the offer in spite of it.
        m_provider.HasDisturbed = true;
        m_signals.Fire<ForceUpdatePopupQueueSignal>();
        m_host.Step(15);
        Assert.Equal(["gift"], s_shown);
    }

    [Fact]
    public void An_offer_that_comes_too_soon_holds_back_no_invitation()
    {
        m_signals.Declare<AllTutorialsCompletedSignal>(SignalRule.Optional);
        m_signals.Subscribe<PopupTriggerSignal>(signal => signal.AddPopupInfo(new(PopupCategoryType.Offer, 50, IdOf<PopupA>(), new Named("offer"))));
        // Makes the container hand out the same stack and queue that the test holds.
        m_host.Container.Bind<PopupStackManager>().From(m_stack);
        m_host.Container.Bind<IPopupsQueueModule>().From(m_offers);
        var menu = new PopupStackController(m_tutorials, new(), m_provider, m_signals, m_host.Container);
        menu.AddObserver(m_offers);
        menu.UpdatePopupStackState().Forget();
        m_host.Step(15);
        m_host.Ui.HidePanel<PopupA>();
        // These are 2400 frames, or 40 seconds at 60 frames a second, which is less than the 60
        // seconds of the offer cooldown.
        m_host.Step(40 * 60);

        Stack<PopupB>("invitation", 1);
        // The subscriber supplies the same offer again, which is still cooling down. The update
        // must go on to the stack and show the invitation instead of stopping there.
        menu.UpdatePopupStackState().Forget();
        m_host.Step(15);
        Assert.Equal(["offer", "invitation"], s_shown);
    }
}
