using Zarnock.Engine;
using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>
/// Takes all changed texts through a frame side by side: each step is done for every one of them before the next begins. So glyphs are drawn into
/// the atlases at once, and what needs no engine object is spread over the processor's cores. A text that fails is left out from there on.
/// </summary>
static class ChangedTexts
{
    const int InitialCapacity = 64;

    /// <summary>So many characters are done sooner than other threads are woken for them.</summary>
    const int WorthOtherThreads = 4096;

    /// <summary>Texts to be processed; during a frame, first those that are. A text stands here once.</summary>
    static PooledBuffer<GlyphoraBase> registry;
    static int processingCount;

    static bool isHooked, prepassSucceeded, useParallel;
    static Action<GlyphoraBase>? parallelStep;
    static Action<GlyphoraBase, int>? job;
    static PooledBuffer<(GlyphoraBase Text, int Index)> jobs;
    static readonly Action<int> runParallelStep = static i => registry[i].Turn.Execute(parallelStep!);
    static readonly Action<int> runJob = static i => jobs[i].Text.Turn.Execute(job!, jobs[i].Index);

    // Made once: a frame allocates nothing.
    static readonly Action<GlyphoraBase>
        doFirstPass = static text => text.Steps.DoFirstPass(),
        beginAnalysis = static text => text.Steps.BeginAnalysis(),
        beginShaping = static text => text.Steps.BeginShaping(),
        finishFirstPass = static text => text.Steps.FinishFirstPass(),
        refreshViewport = static text => text.Steps.RefreshViewport(),
        prepareForParallel = static text => text.PrepareForParallel(),
        ensureLayoutFit = static text => text.EnsureLayoutFit(),
        prepareMeshData = static text => text.Steps.PrepareMesh(),
        collectGlyphRequests = static text => text.Steps.CollectGlyphRequests(),
        confirmGlyphs = static text => text.Steps.ConfirmGlyphs(),
        raiseGlyphsFiled = static text => text.Steps.RaiseGlyphsFiled(),
        generateMeshData = static text => text.Steps.GenerateMesh(),
        applyMesh = static text => text.Steps.ApplyMesh();
    static readonly Action<GlyphoraBase, int>
        runAnalysisJob = static (text, i) => text.TextProcessor!.RunAnalysisJob(i),
        runShapeJob = static (text, i) => text.TextProcessor!.RunShapeJob(i);
    static readonly Func<GlyphoraBase, int>
        pendingAnalysisJobs = static text => text.Steps.IsFirstPassPending ? text.TextProcessor!.PendingAnalysisJobCount : 0,
        pendingShapeJobs = static text => text.Steps.IsFirstPassPending ? text.TextProcessor!.PendingShapeJobCount : 0;

    /// <summary>Raised in every frame, also when no text has changed.</summary>
    public static event Action? Started, Ended;

    /// <summary>Whether other threads may help.</summary>
    public static bool UseParallel { get; set; } = true;

    /// <summary>The text is processed in the next frame, or still in this one.</summary>
    public static void Add(GlyphoraBase text)
    {
        HookIntoFrame();
        registry.Add(text);
    }

    static void HookIntoFrame()
    {
        if (isHooked) return;
        var host = GameHost.Current;
        isHooked = true;
        registry.EnsureCapacity(InitialCapacity);
        host.Loop.CanvasPreRendering.Add(OnCanvasPreRendering);
        host.Loop.CanvasRendering.Add(OnCanvasRendering);
        host.Ended.Add(static () =>
        {
            foreach (var text in registry.Span) text.Turn.Drop();
            registry.Clear();
            processingCount = 0;
            isHooked = prepassSucceeded = false;
        });
    }

    /// <summary>Before the canvases are laid out: texts are parsed and shaped.</summary>
    static void OnCanvasPreRendering()
    {
        prepassSucceeded = false;
        GlyphAtlas.ForEachInstance(static atlas => atlas.BeginFrame());
        Raise(Started);
        if (registry.count == 0) return;

        GlyphoraDebug.BeginSample("Glyphora: shape texts");
        processingCount = FilterAndPrepare(registry.count, validate: true);
        if (!useParallel) ExecuteInTurn(processingCount, doFirstPass);
        else if (AnyFirstPassPending(processingCount))
        {
            ExecuteAll(processingCount, beginAnalysis);
            DispatchJobs(processingCount, pendingAnalysisJobs, runAnalysisJob);
            ExecuteAll(processingCount, beginShaping);
            DispatchJobs(processingCount, pendingShapeJobs, runShapeJob);
            ExecuteAll(processingCount, finishFirstPass);
        }
        GlyphoraDebug.EndSample();
        prepassSucceeded = true;
    }

    /// <summary>After the canvases were laid out: texts are fitted into their rectangles, meshed and shown.</summary>
    static void OnCanvasRendering()
    {
        GlyphoraDebug.BeginSample("Glyphora: lay out texts");
        var isDone = Process();
        GlyphoraDebug.EndSample();
        if (isDone) Raise(Ended);
    }

    /// <summary>False when the graphics card didn't take the glyphs: then nothing new is shown, and the next frame tries again.</summary>
    static bool Process()
    {
        var count = prepassSucceeded ? processingCount : 0;
        prepassSucceeded = false;
        if (registry.count > 0) count = FilterAndPrepare(AdoptLateComers(count), validate: false);
        processingCount = count;
        if (count == 0)
        {
            // Who asked for a larger glyph may be gone since an upload was refused, but others show it too.
            if (!GlyphAtlas.FlushPendingInstances()) return false;
            GlyphAtlas.CommitMeshChanges();
            return true;
        }

        ExecuteInTurn(count, ensureLayoutFit);
        ExecuteAll(count, prepareMeshData);
        RasterizeGlyphs(count);
        ExecuteAll(count, generateMeshData);
        for (var i = 0; i < count; i++)
            if (registry[i] is { Turn.HasFailed: false, MeshGenerator: { } generator }) GlyphBatchRasterizer.QueueUpgrades(generator.atlasUpgradeRequests);
        GlyphBatchRasterizer.ProcessUpgrades();
        if (!GlyphAtlas.FlushPendingInstances() || !GradientRampAtlas.Instance.Flush() || !ColorMatrixAtlas.Instance.Flush()
            || !DeformFieldTable.Instance.Flush() || !GlyphUnionTable.Flush()) return false;

        ExecuteInTurn(count, applyMesh);
        GlyphAtlas.CommitMeshChanges();
        GlyphUnionTable.CommitDeferredFrees();
        for (var i = 0; i < count; i++) registry[i].Steps.CompleteCommit();
        CompleteProcessing();
        return true;
    }

    /// <summary>Drops texts that can't be processed and makes the others ready; returns how many are left.</summary>
    static int FilterAndPrepare(int count, bool validate)
    {
        for (var i = count - 1; i >= 0; i--)
        {
            var text = registry[i];
            if (!text.Turn.IsAwaited) text.Turn.ReportFailure(teardown: false);
            else
            {
                if (text.IsProcessing) text.Turn.TakeNewFonts();
                else text.Turn.Begin();
                if (text.Turn.HasFailed || !validate && text.HasFirstPass || text.Turn.IsValid()) continue;
            }
            text.Turn.Drop();
            registry.RemoveAt(i);
            count--;
        }

        var length = 0L;
        for (var i = 0; i < count; i++) length += registry[i].SourceLength;
        useParallel = UseParallel && WorkerPool.IsParallelSupported && length >= WorthOtherThreads;

        // The layout may have moved them.
        if (!validate) ExecuteInTurn(count, refreshViewport);
        ExecuteInTurn(count, prepareForParallel);
        if (!validate)
            for (var i = 0; i < count; i++)
                if (!registry[i].HasFirstPass) registry[i].Turn.Execute(doFirstPass);
        return count;
    }

    /// <summary>
    /// Takes in texts that were marked after the first half of the frame, most often by the layout: if only their lines are to be broken anew,
    /// there is no need to wait.
    /// </summary>
    static int AdoptLateComers(int count)
    {
        for (var i = count; i < registry.count; i++)
        {
            var text = registry[i];
            if (text.IsProcessing || !text.Turn.IsRegistered || (text.CurrentDirtyFlags & GlyphoraDirty.FullRebuild) != 0
                || !text.HasFirstPass || !text.Turn.IsValid()) continue;
            if (!text.Turn.HasFailed && !text.HasFirstPass) continue;
            text.Turn.Begin();
            (registry[i], registry[count]) = (registry[count], text);
            count++;
        }
        return count;
    }

    static bool AnyFirstPassPending(int count)
    {
        for (var i = 0; i < count; i++)
            if (registry[i] is { Turn.HasFailed: false, TextProcessor.HasValidFirstPassData: false }) return true;
        return false;
    }

    static void RasterizeGlyphs(int count)
    {
        GlyphBatchRasterizer.BeginCollection();
        ExecuteInTurn(count, collectGlyphRequests);
        GlyphBatchRasterizer.Run();
        ExecuteInTurn(count, confirmGlyphs);
        ExecuteInTurn(count, raiseGlyphsFiled);
    }

    /// <summary>Ends the frame for all texts in it. Those that were marked meanwhile stay for the next one.</summary>
    static void CompleteProcessing()
    {
        var kept = 0;
        var registered = registry.count;
        for (var i = 0; i < processingCount; i++)
            if (registry[i] is var text && text.Turn.Complete()) registry[kept++] = text;
        for (var i = processingCount; i < registered; i++) registry[kept++] = registry[i];
        // Whoever was told of the end may have changed more texts.
        registry.RemoveRange(kept, registered - kept);
        registry.data.AsSpan(registry.count, registered - kept).Clear();
        processingCount = 0;
    }

    static void ExecuteInTurn(int count, Action<GlyphoraBase> step)
    {
        for (var i = 0; i < count; i++) registry[i].Turn.Execute(step);
    }

    static void ExecuteAll(int count, Action<GlyphoraBase> step)
    {
        if (!useParallel || count == 1)
        {
            ExecuteInTurn(count, step);
            return;
        }
        // Only the main thread can fetch fonts from the content.
        EmbeddedFontCatalog.FetchResolved();
        parallelStep = step;
        try
        {
            WorkerPool.Execute(count, runParallelStep);
        }
        finally
        {
            parallelStep = null;
        }
    }

    /// <summary>Runs the jobs of all texts as one list, so that a long text doesn't hold up the others.</summary>
    static void DispatchJobs(int count, Func<GlyphoraBase, int> countJobs, Action<GlyphoraBase, int> run)
    {
        for (var i = 0; i < count; i++)
        {
            if (registry[i].Turn.HasFailed) continue;
            for (var (j, end) = (0, countJobs(registry[i])); j < end; j++) jobs.Add((registry[i], j));
        }
        job = run;
        try
        {
            if (jobs.count > 0) WorkerPool.Execute(jobs.count, runJob);
        }
        finally
        {
            job = null;
            jobs.Clear();
        }
    }

    static void Raise(Action? callbacks)
    {
        try
        {
            callbacks?.Invoke();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
