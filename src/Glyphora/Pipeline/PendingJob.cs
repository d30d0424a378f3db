namespace Halvane;

/// <summary>A paragraph that has to be worked on, and the result once that is done.</summary>
struct PendingJob<TPayload>(int paragraph) where TPayload : struct, IParagraphPayload
{
    public readonly int paragraph = paragraph;
    public TPayload payload;
}
