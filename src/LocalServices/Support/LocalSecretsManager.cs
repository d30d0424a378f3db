using System.Net;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices;

/// <summary>Answers for the secrets manager. It knows one secret: the key to the <see cref="LocalDrive"/>, which guards nothing but a folder of the player's.</summary>
sealed class LocalSecretsManager : ISecretsManagerClient
{
    public async Task<string?> GetSecretValueAsync(SecretsConfig account, string secretId, string versionStage, CancellationToken token)
    {
        await Wait.NextFrame(token);
        if (account.AccessKeyId == "" || account.SecretAccessKey == "") throw new SecretsManagerException(SecretsManagerError.Other, HttpStatusCode.Forbidden);
        return secretId == GameSettings.Get<LogPublisherConfig>().ServiceKeySecretId
            ? """{ "type": "service_account" }"""
            : throw new SecretsManagerException(SecretsManagerError.ResourceNotFound, HttpStatusCode.BadRequest);
    }
}
