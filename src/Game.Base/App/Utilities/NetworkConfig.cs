namespace Zarnock.Game.App;

/// <summary>The public addresses that tell the time and whether there is a network.</summary>
public sealed class NetworkConfig
{
    const string Local = "https://services.zarnock.local/";

    /// <summary>Asked in this order for the "Date" of their answer.</summary>
    public string[] ServerTimeUrls = [Local + "online.txt"];

    /// <summary>Answers whenever the internet can be reached.</summary>
    public string InternetCheckUrl = Local + "online.txt";

    /// <summary>Answer with status 204 and nothing else, so that nobody's login page is taken for them.</summary>
    public string[] OnlineProbeUrls = [Local + "generate_204"];
}
