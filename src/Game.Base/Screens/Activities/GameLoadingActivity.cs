using Halvane;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Screens.Activities;

/// <summary>Lets the first screen speak the player's language, before the saves that know it are open, and also when they can't be opened.</summary>
public sealed class GameLoadingActivity : Component
{
    internal string m_loadingTextLocalizationKey = "loading.text";
    internal Glyphora? m_loadingText;

    protected override void OnAwake()
    {
        Terms.ChooseLanguage(Preferences.GetString(Terms.SavedLanguageKey));
        m_loadingText?.SetText(Terms.Translate(m_loadingTextLocalizationKey));
    }
}
