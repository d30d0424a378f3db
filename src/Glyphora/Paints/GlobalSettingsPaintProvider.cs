/*
 * Takes its paints from the library in the global settings, and names the settings member that
 * this library is held under.
 */
namespace Halvane;

/// <summary>The paints that all texts know.</summary>
public sealed partial class GlobalSettingsPaintProvider : SettingsNamedCatalog<PaintSwatch, GlyphoraPaints>, IPaintProvider
{
    private protected override StateMember SettingsMember => GlyphoraSettings.Members.Paints;

    protected override GlyphoraPaints? ResolveAsset() => GlyphoraSettings.Paints;
}
