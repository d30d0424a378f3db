using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Gives each wait of the settings a clock, so that no second list has to agree with them.</summary>
sealed class InterstitialAdModuleInitializer(IAds ads, AdModuleDataProvider dataProvider) : IPreLoadInit
{
    public int Order => dataProvider.Order + 1;

    public void PostLoadInit()
    {
        foreach (var data in dataProvider.GetAllCooldowns())
            if (data.Id is not null) ads.AddCooldown(new CustomAdCooldownConfig(dataProvider) { Id = data.Id, AdsType = AdType.Inter });
    }
}
