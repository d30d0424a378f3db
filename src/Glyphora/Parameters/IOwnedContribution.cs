namespace Halvane;

/// <summary>A share on one range, as the text's registry sees it.</summary>
interface IOwnedContribution
{
    BaseModifier Modifier { get; }
    RangeIdentity Entity { get; }
    RangeSegmentId Segment { get; }
    bool IsAlive { get; }

    /// <summary>Ends the share; the registry forgets it itself.</summary>
    void Kill();
}
