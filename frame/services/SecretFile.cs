using System.Security.Cryptography;
using System.Text;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>Settings for passwords and sign-ins: an encrypted file, and beside it a random key that only its owner may read.</summary>
sealed class SecretFile(string path, Log log) : ISettingsFile
{
    const int KeySize = 32;

    static readonly int NonceSize = AesGcm.NonceByteSizes.MaxSize;
    static readonly int TagSize = AesGcm.TagByteSizes.MaxSize;

    readonly MemorySettings values = new();

    string KeyPath => path + ".key";

    public Dictionary<string, string> Read()
    {
        try
        {
            if (File.Exists(path)) values.Write(Json.Read<Dictionary<string, string?>>(Decrypt(File.ReadAllBytes(path))) ?? []);
        }
        catch (Exception error) when (error is CryptographicException or IOException or UnauthorizedAccessException)
        {
            log.Error($"[SecretFile] The saved sign-in can't be read: {error.Message}");
        }
        return values.Read();
    }

    public bool Write(IReadOnlyDictionary<string, string?> changes)
    {
        values.Write(changes);
        try
        {
            WholeFile.Write(path, Encrypt(Json.Write(values.Read())), isPrivate: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Error($"[SecretFile] The sign-in can't be saved: {error.Message}");
            return false;
        }
    }

    byte[] Encrypt(string text)
    {
        var plain = Encoding.UTF8.GetBytes(text);
        var sealedText = new byte[NonceSize + TagSize + plain.Length];
        var nonce = sealedText.AsSpan(0, NonceSize);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(Key(), TagSize);
        cipher.Encrypt(nonce, plain, sealedText.AsSpan(NonceSize + TagSize), sealedText.AsSpan(NonceSize, TagSize));
        return sealedText;
    }

    string Decrypt(ReadOnlySpan<byte> sealedText)
    {
        if (sealedText.Length < NonceSize + TagSize) throw new CryptographicException("The file is too short.");
        var plain = new byte[sealedText.Length - NonceSize - TagSize];
        using var cipher = new AesGcm(Key(), TagSize);
        cipher.Decrypt(sealedText[..NonceSize], sealedText[(NonceSize + TagSize)..], sealedText.Slice(NonceSize, TagSize), plain);
        return Encoding.UTF8.GetString(plain);
    }

    byte[] Key()
    {
        if (File.Exists(KeyPath) && File.ReadAllBytes(KeyPath) is { Length: KeySize } key) return key;
        key = RandomNumberGenerator.GetBytes(KeySize);
        WholeFile.Write(KeyPath, key, isPrivate: true);
        return key;
    }
}
