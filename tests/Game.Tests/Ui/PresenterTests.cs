/*
 * Checks presenters, which show a view and give back a task that ends when the view is answered,
 * closed or gone. Asking and Telling open the Question panel through the UI manager and tie its
 * Answered event to their result, while Choosing and Showing present a view held by a scene
 * component. Tests let frames pass so that a panel can open, answer it, and then look at the task
 * and the panel.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;

namespace Zarnock.Game.Tests.Ui;

public sealed class PresenterTests : IDisposable
{
    sealed class Question : UIPanel
    {
        /// <summary>
        /// Static because the UI manager creates the panel. Dispose sets it back, or later tests
        /// would fail to open theirs.
        /// </summary>
        public static bool Fails { get; set; }

        public event Action<int>? Answered;

        public void Answer(int answer) => Answered?.Invoke(answer);

        public override void Initialize(UIPanelData? data)
        {
            // Throws before the base call, so the panel does not get as far as taking its data.
            if (Fails) throw new InvalidOperationException("no question");
            base.Initialize(data);
        }
    }

    sealed class QuestionTemplate : Template<Question>
    {
        protected override Node Build(Question panel) => new("Question") { panel };
    }

    sealed class Asking(UIManager ui) : BasePopupPresenterWithResult<Question, int>(ui)
    {
        protected override void OnViewShown(Question view)
        {
            base.OnViewShown(view);
            // The first answer ends the presentation with that number, and later ones are ignored.
            view.Answered += SetResult;
        }

        /// <summary>
        /// Completes without a result, which the awaiting caller sees as a cancelled task.
        /// </summary>
        public void Close() => Complete();
    }

    sealed class Telling(UIManager ui) : BaseVoidPopupPresenter<Question>(ui)
    {
        protected override void OnViewShown(Question view)
        {
            base.OnViewShown(view);
            view.Answered += _ => Complete();
        }
    }

    readonly UiHost m_host = new();

    public void Dispose()
    {
        Question.Fails = false;
        m_host.Dispose();
    }

    /// <summary>
    /// Null when no question is open, so let some frames pass after a presentation starts before
    /// using it.
    /// </summary>
    Question Shown => m_host.Ui.TryGetPanel<Question>()!;

    [Fact]
    public void A_presentation_gives_the_first_answer_and_hides_its_panel()
    {
        m_host.Game.Run(async () =>
        {
            using var asking = new Asking(m_host.Ui);
            // The second round shows that one presenter can be used again after it has given a
            // result.
            for (var round = 1; round < 3; round++)
            {
                var answer = asking.PresentAsync();
                await Wait.Seconds(0.1);
                // Kept in a variable because the panel is to be checked after it has left the
                // screen.
                var panel = Shown;
                panel.Answer(round);
                panel.Answer(9);
                Assert.Equal(round, await answer);
                await Wait.Seconds(0.1);
                Assert.True(panel.IsDestroyed);
            }
        });
    }

    [Fact]
    public void The_next_presentation_can_begin_in_the_moment_in_which_one_ends()
    {
        var answers = new List<int>();
        var presentations = PresentAll();
        for (var i = 0; i < 5; i++)
        {
            m_host.Step(10);
            // Rounds 0 to 2 answer the asking presenters, which add to the list. Rounds 3 and 4
            // answer the telling one, which adds nothing, so the count stops at 3.
            Assert.Equal(Math.Min(i, 3), answers.Count);
            Shown.Answer(i);
        }
        // No frame is stepped after the last answer: the rest of PresentAll has to run inside that
        // call.
        Assert.True(presentations.IsCompletedSuccessfully);
        Assert.Equal([0, 1, 2], answers);
        Assert.Empty(m_host.Errors);

        async Task PresentAll()
        {
            using var asking = new Asking(m_host.Ui);
            answers.Add(await asking.PresentAsync());
            answers.Add(await asking.PresentAsync());
            // Opens from a second presenter while the first is not disposed yet, so the panel
            // passes from one to the other.
            using (var another = new Asking(m_host.Ui)) answers.Add(await another.PresentAsync());
            using var telling = new Telling(m_host.Ui);
            await telling.PresentAsync();
            await telling.PresentAsync();
        }
    }

    [Fact]
    public void A_panel_that_is_shown_already_is_bound_too()
    {
        // The panel is open before the presenter exists. The presenter must attach to it, or the
        // answer below would reach nobody.
        m_host.Ui.ShowPanel<Question>();
        m_host.Step(5);
        using var telling = new Telling(m_host.Ui);
        var told = telling.PresentAsync();
        m_host.Step(5);
        Assert.False(told.IsCompleted);
        Shown.Answer(1);
        Assert.True(told.IsCompletedSuccessfully);
    }

    [Fact]
    public void Without_an_answer_the_presentation_ends_as_cancelled()
    {
        m_host.Game.Run(async () =>
        {
            using var asking = new Asking(m_host.Ui);
            var answer = asking.PresentAsync();
            await Wait.Seconds(0.1);
            asking.Close();
            Assert.True(await answer.WasCancelled());

            await Wait.Seconds(0.1);
            using var cancellation = new CancellationTokenSource();
            // Cancelling through the token has to do both: end the task and take the panel away.
            answer = asking.PresentAsync(cancellation.Token);
            await Wait.Seconds(0.1);
            var panel = Shown;
            cancellation.Cancel();
            Assert.True(await answer.WasCancelled());
            await Wait.Seconds(0.1);
            Assert.True(panel.IsDestroyed);

            // A panel that cannot open also ends the presentation as cancelled. Without that the
            // caller would wait for an answer that cannot come.
            Question.Fails = true;
            Assert.True(await asking.PresentAsync().WasCancelled());
        });
    }

    sealed class Choosing : BaseSceneComponentPresenterWithResult<string, int>
    {
        public void Choose(int choice) => SetResult(choice);
    }

    sealed class Showing : BaseSceneComponentPresenter<string>;

    [Fact]
    public void A_view_of_the_scene_is_presented_once_at_a_time_until_it_is_answered_or_gone()
    {
        // The views are set directly on the components, and plain strings are enough since nothing
        // is drawn.
        var (choosing, showing) = (new Choosing { m_view = "cards" }, new Showing { m_view = "picture" });
        var node = new Node("View") { choosing, showing };
        Scene.Active.Add(node);
        // A choice made before any presentation has no effect: 0 is missing from the choices and
        // the first round still works.
        choosing.Choose(0);
        var choices = new List<int>();
        for (var round = 1; round < 3; round++)
        {
            Present().Forget();
            // Present has run up to its await, so the presenter is busy. The refusal comes in the
            // returned task, wrapped in an AggregateException, and not as an exception from the
            // call, and the running presentation goes on.
            Assert.Equal("[BaseSceneComponentPresenter] Presenter already present.", choosing.PresentAsync("others").Exception?.InnerException?.Message);
            choosing.Choose(round);
            choosing.Choose(9);
        }
        Assert.Equal([1, 2], choices);
        // When the node is destroyed, a presentation that owes a result is cancelled, while one
        // without a result simply completes.
        Task last = choosing.PresentAsync(), shown = showing.PresentAsync();
        node.Destroy();
        m_host.Step(2);
        Assert.Equal((true, true), (last.IsCanceled, shown.IsCompletedSuccessfully));

        async Task Present() => choices.Add(await choosing.PresentAsync());
    }
}
