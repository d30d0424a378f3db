namespace Halvane;

/// <summary>One line of a menu.</summary>
/// <param name="Source">Who added it, and runs it.</param>
/// <param name="Variant">Which of the source's entries it is.</param>
/// <param name="Title">What it says.</param>
/// <param name="Standard">What a platform may show under its own title instead.</param>
/// <param name="KeepsMenu">Choosing it leaves the menu open.</param>
/// <param name="IsActive">It toggles something that is on.</param>
/// <param name="IsEnabled">It can run now.</param>
public readonly record struct TextMenuEntry(
    TextCommandSource Source, int Variant, string Title, StandardEditCommand? Standard = null, bool KeepsMenu = false, bool IsActive = false, bool IsEnabled = true);
