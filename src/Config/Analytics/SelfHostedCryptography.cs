using System.Security.Cryptography;
using System.Text;

namespace Pexil.Config;

/// <summary>Signs requests to an analytics server of one's own.</summary>
public interface IAnalyticsCryptography
{
    string CreateChecksum(SortedDictionary<string, string> args);
}

/// <summary>The key that the server knows too. It is kept enciphered.</summary>
public sealed class SelfHostedAnalyticsCryptographyKey : DataAsset
{
    public string Key = "";

    /// <summary>The AES key that deciphers <see cref="Key"/>: 32 letters.</summary>
    public string CipherKey = "";
}

public sealed class DefaultSelfHostedAnalyticsCryptography : IAnalyticsCryptography
{
    public const string CryptoKeyFilePath = "Analytics/SelfHostedCryptoKey";

    private static readonly ILog Log = LogFactory.CreateFor<DefaultSelfHostedAnalyticsCryptography>();
    private readonly string secretClientKey;

    /// <summary>Fails without a key that can be deciphered.</summary>
    public DefaultSelfHostedAnalyticsCryptography()
    {
        try
        {
            if (Assets.Find<SelfHostedAnalyticsCryptographyKey>(CryptoKeyFilePath) is not { Key: not "" } asset) throw new FileNotFoundException(CryptoKeyFilePath);
            secretClientKey = AesOperation.DecryptString(asset.CipherKey, asset.Key);
        }
        catch (Exception e)
        {
            Log.Error(e, "selfhosted privete client key configuration exception");
            throw;
        }
    }

    // The server works it out the same way, so MD5 stays.
    public string CreateChecksum(SortedDictionary<string, string> args) => (string.Concat(args.Select(a => a.Key + a.Value)) + secretClientKey).CreateMD5();
}

/// <summary>AES in CBC mode, with zeros as the initialisation vector and keys of 16, 24 or 32 letters. Enciphered texts are Base64.</summary>
public static class AesOperation
{
    private static readonly byte[] InitializationVector = new byte[16];

    public static string EncryptString(string key, string plainText)
    {
        using var aes = Cipher(key);
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(plainText), InitializationVector));
    }

    public static string DecryptString(string key, string cipherText)
    {
        using var aes = Cipher(key);
        var text = Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(cipherText), InitializationVector));
        return text.StartsWith('\uFEFF') ? text[1..] : text;
    }

    private static Aes Cipher(string key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }
}

public static class StringExtension
{
    /// <summary>32 hexadecimal digits, with capital letters.</summary>
    public static string CreateMD5(this string input) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(input)));
}
