/*
 * Chains the sub-loaders' commands into one sequence and publishes the plain average of their
 * progress. CoreLoader calls GetLoader once, runs the sequence and then calls Dispose, which ends
 * the subscriptions.
 */
using R3;

namespace Zarnock.Game.App;

/// <summary>Runs what loads after the steps of the start, and adds up how far it is.</summary>
sealed class AppSubLoadersController(List<IAppSubLoader> subLoaders, LoadingReport report) : IDisposable
{
    const string Progress = "0.55";

    readonly ReactiveProperty<float> m_loadingProgress = new(0);
    readonly List<IDisposable> m_subscriptions = [];

    public ReadOnlyReactiveProperty<float> LoadingProgress => m_loadingProgress;

    public AbstractCommand GetLoader()
    {
        var sequence = new SequenceCommand();
        var progresses = new List<ReadOnlyReactiveProperty<float>>();
        foreach (var subLoader in subLoaders.InOrder())
        {
            // A sub-loader without a command is left out of the average as well.
            if (subLoader.GetLoader() is not { } command) continue;
            report.Follow(command, Progress);
            sequence.Add(command);
            // Must come before the subscription, which reports the current value at once: the
            // average of an empty list would throw. With two loaders at 1 and 0 the result is 0.5.
            progresses.Add(subLoader.LoadingProgress);
            m_subscriptions.Add(subLoader.LoadingProgress.Subscribe(_ => m_loadingProgress.Value = progresses.Average(p => p.CurrentValue)));
        }
        return sequence;
    }

    public void Dispose()
    {
        foreach (var subscription in m_subscriptions) subscription.Dispose();
        m_subscriptions.Clear();
    }
}
