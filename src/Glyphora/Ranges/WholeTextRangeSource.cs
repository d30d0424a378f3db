namespace Halvane;

/// <summary>Stands for the whole text where a style has no source. The parser makes its one range.</summary>
sealed partial class WholeTextRangeSource : RangeSource
{
    WholeTextRangeSource() : this("") { }

    public WholeTextRangeSource(string identity)
    {
        Identity = identity;
        RangeId = AllocateRangeId();
        SegmentId = AllocateSegmentId();
    }

    public override string Identity { get; }
    public RangeId RangeId { get; }
    public RangeSegmentId SegmentId { get; }
}
