namespace Halvane;

/// <summary>What a <see cref="ParagraphCache{TPayload}"/> keeps of one paragraph, in arrays of the pool.</summary>
interface IParagraphPayload
{
    /// <summary>Gives the arrays back, once.</summary>
    void Return();
}
