using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A lesson: what starts it, and the panel that gives it.</summary>
/// <param name="Variants">A panel for each language; the first one also serves those without.</param>
public sealed record TutorialData(string TutorialID, TutorialHandler TutorialHandler, params TutorialVariant[] Variants)
{
    public string? PanelGUID
    {
        get
        {
            var language = LanguageUtils.GetCurrentSystemLanguageFromLocalizationLanguage();
            return (Array.Find(Variants, variant => variant.Language == language) ?? Variants.FirstOrDefault())?.Panel.PanelId;
        }
    }
}

public sealed record TutorialVariant(PanelAssetReference Panel, SystemLanguage Language = SystemLanguage.English);
