namespace Zarnock.Game.Services;

/// <summary>Under which ids those who bring advertisements know the game.</summary>
public sealed class AdsData
{
    public string AppstoreAppId = "", AdMobIosApplicationId = "", AdMobAndroidApplicationId = "";
}
