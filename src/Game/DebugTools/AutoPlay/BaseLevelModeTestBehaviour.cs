/*
 * Runs the steps of one level in order, then builds a new queue for the next level, until a step
 * returns false, throws or is cancelled. Initialize has to come before StartTest, since the queue
 * hands Data to the step that checks the mask. An end that wasn't asked for is announced through
 * OnTestEnded, and DeInitialize cancels the steps through the shared token.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.DebugTools;

/// <summary>One run of automatic play.</summary>
public interface ILevelModeTestBehaviour
{
    /// <summary>It has ended by itself.</summary>
    Observable<Unit> OnTestEnded { get; }

    void Initialize(BaseLevelModeTestData data);
    void StartTest();
    void DeInitialize();
}

/// <summary>Takes the same steps for each level. A mode says how its levels are started, and may replace the others.</summary>
public abstract class BaseLevelModeTestBehaviour : ILevelModeTestBehaviour
{
    readonly Subject<Unit> m_testEnded = new();
    /// <summary>
    /// Once cancelled it stays so, which is why a behaviour serves for a single run.
    /// </summary>
    readonly CancellationTokenSource m_cancellation = new();

    [Inject] readonly AutoTestFactory m_autoTestFactory = null!;

    public Observable<Unit> OnTestEnded => m_testEnded;

    protected BaseLevelModeTestData Data { get; private set; } = new();

    /// <summary>
    /// Injected once and put into the queue of each level, unlike the steps from CreateTest, which
    /// are made anew.
    /// </summary>
    [Inject] protected AfterLevelAutoTest[] AfterLevel { get; private set; } = [];

    public virtual void Initialize(BaseLevelModeTestData data) => Data = data;

    /// <summary>
    /// Returns at the first wait; the run goes on by itself and reports its end through
    /// OnTestEnded.
    /// </summary>
    public void StartTest() => Run(m_cancellation.Token).Forget();

    public virtual void DeInitialize() => m_cancellation.Cancel();

    /// <summary>What is done for one level.</summary>
    public virtual BaseAutoTest[] FillQueue() =>
    [
        CreateStartModeTest(),
        CreateTest<HideAnnouncerAutoTest>(),
        CreateTest<CheckTutorialAutoTest>(),
        CreateTest<CheckSegmentationCodeTypeAutoTest>().Expecting(Data),
        CreateTest<ChangeFieldSizeAutoTest>(),
        CreateSelectorTest(),
        CreateSolveTest(),
        CreateNextLevelTest(),
        .. AfterLevel,
    ];

    protected T CreateTest<T>() where T : BaseAutoTest => m_autoTestFactory.CreateAutoTest<T>();

    protected abstract BaseAutoTest CreateStartModeTest();

    protected virtual BaseAutoTest CreateSelectorTest() => CreateTest<SelectorAutoTest>();

    protected virtual BaseAutoTest CreateSolveTest() => CreateTest<SolveFieldAutoTest>();

    protected virtual BaseAutoTest CreateNextLevelTest() => CreateTest<BaseNextLevelModeAutoTest>();

    async Task Run(CancellationToken token)
    {
        try
        {
            while (await StartQueue(token)) token.ThrowIfCancellationRequested();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // That is what a run is there to find.
            Log.Exception(e);
        }
        // A step may return false just when the run is cancelled. Whoever cancelled it needs no
        // notice, so the event is left out.
        if (!token.IsCancellationRequested) m_testEnded.OnNext(default);
    }

    /// <summary>
    /// The first false skips the rest of the queue, so later steps can rely on the earlier ones.
    /// </summary>
    async Task<bool> StartQueue(CancellationToken token)
    {
        foreach (var test in FillQueue())
            if (!await test.RunTest(token)) return false;
        return true;
    }
}
