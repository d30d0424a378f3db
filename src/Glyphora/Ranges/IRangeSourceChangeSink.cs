namespace Halvane;

/// <summary>Is told when a source of ranges has changed.</summary>
interface IRangeSourceChangeSink
{
    void MarkRangeSourceChanged(RangeSource source);
}
