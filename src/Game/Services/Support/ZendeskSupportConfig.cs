namespace Zarnock.Game.Services;

public enum PlayerCategory
{
    Starter = 0,
    Supporter = 1,
    Booster = 2,
    Master = 3,
    Elite = 4,
    Titan = 5,
}

public sealed class PlayerCategoryData
{
    public PlayerCategory PlayerCategory;

    /// <summary>The most that a player of the category has spent.</summary>
    public float TotalCost;
}

/// <summary>The game's account at the support desk.</summary>
public sealed class ZendeskSupportConfig
{
    /// <summary>Without a slash at its end.</summary>
    public string Url = "";

    /// <summary>The agent in whose name tickets are made. Neither is ever logged or shown.</summary>
    public string Email = "", ApiToken = "";

    /// <summary>By which the chat knows the game.</summary>
    public string ChannelId = "";

    /// <summary>From the lowest to the highest.</summary>
    public List<PlayerCategoryData> PlayerCategoriesList = [];

    /// <summary>Empty for a player who is beyond all of them.</summary>
    public string GetPlayerCategoryByCost(float totalCost) => PlayerCategoriesList.Find(category => category.TotalCost >= totalCost)?.PlayerCategory.ToString() ?? "";
}
