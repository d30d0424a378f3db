using System.Net;

namespace Zarnock.Game.Services;

/// <summary>The game's account at the service that keeps its secrets. The keys are never logged or shown.</summary>
public sealed class SecretsConfig
{
    public string AccessKeyId = "", SecretAccessKey = "";
    public string Region = "eu-west-1";
}

public interface ISecretsManagerClient
{
    /// <summary>Null for a secret that is no text.</summary>
    /// <exception cref="SecretsManagerException">The service refuses.</exception>
    Task<string?> GetSecretValueAsync(SecretsConfig account, string secretId, string versionStage, CancellationToken token);
}

public enum SecretsManagerError
{
    Other,
    ResourceNotFound,
    DecryptionFailure,
}

public sealed class SecretsManagerException(SecretsManagerError error, HttpStatusCode status) : Exception($"{error} ({status})")
{
    public SecretsManagerError Error => error;
    public HttpStatusCode Status => status;
}
