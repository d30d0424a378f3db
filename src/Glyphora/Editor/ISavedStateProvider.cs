namespace Halvane;

/// <summary>Can be put away and come back as it was.</summary>
public interface ISavedStateProvider
{
    void SaveState(IDictionary<string, object?>? bundle);
    void RestoreState(IReadOnlyDictionary<string, object?>? bundle);
}
