/*
 * Gives features one place to ask which group a player is in. Initialize starts the segments and
 * then raises IsInitialized; from then until LateDispose a segment can be fetched by its class or
 * by its SegmentationType. The caller then asks the segment itself for the group of a placement.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Meta;

public enum SegmentationType
{
    LevelActivity = 0,
    PurchaseActivity = 1,
    BoosterUsing = 2,
}

/// <summary>For what a feature wants to tell players apart.</summary>
public enum SegmentationPlacement
{
    Default = 0,
    PurchaseOffers = 1,
    PiggyBank = 2,
    ReviveOffers = 3,
    RegattaBots = 4,
    RegattaUsingBoosters = 5,
}

/// <summary>Puts players into groups by one thing that they do.</summary>
public interface IUserSegment
{
    SegmentationType SegmentationType { get; }

    void Initialize();

    /// <summary>−1 when nobody set up groups for the placement.</summary>
    int GetGroup(SegmentationPlacement placement);
}

public interface IUserSegmentationModule
{
    ReadOnlyReactiveProperty<bool> IsInitialized { get; }

    void Initialize();

    /// <summary>Null, and an error in the log, when there is none.</summary>
    T? GetUserSegment<T>() where T : class, IUserSegment;
    IUserSegment? GetUserSegment(SegmentationType segmentationType);
}

public sealed class UserSegmentationModule(IUserSegment[] userSegments) : IUserSegmentationModule, ILateDisposable
{
    readonly ReactiveProperty<bool> m_isInitialized = new(false);

    public ReadOnlyReactiveProperty<bool> IsInitialized => m_isInitialized;

    public void Initialize()
    {
        // A second pass would subscribe the segments to their signals again, and each level or
        // booster would count twice.
        if (m_isInitialized.Value)
        {
            Log.Warning("UserSegmentationModule already initialized!");
            return;
        }
        foreach (var segment in userSegments) segment.Initialize();
        // Raised only after the loop, so whoever waits for it finds the segments already started.
        m_isInitialized.Value = true;
    }

    /// <summary>
    /// Only closes the lookup. The segments that listen to signals unsubscribe in their own
    /// LateDispose.
    /// </summary>
    public void LateDispose() => m_isInitialized.Value = false;

    public T? GetUserSegment<T>() where T : class, IUserSegment =>
        Find(segment => segment is T, $"No segment type {typeof(T).FullName} in segmentation module") as T;

    public IUserSegment? GetUserSegment(SegmentationType segmentationType) =>
        Find(segment => segment.SegmentationType == segmentationType, $"No segment with type '{segmentationType}'");

    IUserSegment? Find(Func<IUserSegment, bool> isMeant, string missing)
    {
        // SingleOrDefault throws when two segments match, so no two may share a SegmentationType.
        var segment = m_isInitialized.Value ? userSegments.SingleOrDefault(isMeant) : null;
        if (segment is null) Log.Error(m_isInitialized.Value ? missing : "Can't return segment. Module UserSegmentationModule isn't initialized yet!");
        return segment;
    }
}
