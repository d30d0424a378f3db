namespace Halvane;

/// <summary>A state object that keeps more than its members hold, such as a table of names: a snapshot puts them back past the setters that would tell it.</summary>
interface IRestoredState
{
    void OnRestored();
}
