namespace Halvane;

/// <summary>What modifiers keep with a text under one key.</summary>
interface IAttributeData
{
    /// <summary>Starts over for a text of so many code points.</summary>
    void Prepare(int count);

    void Release();
}
