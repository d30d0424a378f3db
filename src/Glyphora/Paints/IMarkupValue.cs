namespace Halvane;

/// <summary>A value that markup writes as one token.</summary>
public interface IMarkupValue
{
    string ToToken();
    void FromToken(string? token);
}
