using System.Security.Cryptography;
using System.Text;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>Stores passwords and login sessions in an encrypted file.</summary>
sealed class SecretFile(string path, Keyring? keyring, Log log) : ISettingsFile
{
    const int KeySize = 32;

    static readonly int NonceSize = AesGcm.NonceByteSizes.MaxSize;
    static readonly int TagSize = AesGcm.TagByteSizes.MaxSize;

    readonly MemorySettings values = new();
    byte[]? key;

    string KeyPath => path + ".key";

    public Dictionary<string, string> ReadAndCompact()
    {
        try
        {
            key = File.Exists(KeyPath) ? ReadKey() : keyring?.Read(path);
            if (key?.Length != KeySize) key = null;
            if (File.Exists(path)) values.Write(Json.Read<Dictionary<string, string?>>(Decrypt(File.ReadAllBytes(path))) ?? []);
        }
        catch (Exception error) when (error is CryptographicException or IOException or UnauthorizedAccessException)
        {
            log.Error($"[SecretFile] The saved sign-in can't be read: {error.Message}");
        }
        MoveKey();
        return values.ReadAndCompact();
    }

    public bool Write(IReadOnlyDictionary<string, string?> changes)
    {
        values.Write(changes);
        try
        {
            AtomicFile.Write(path, Encrypt(Json.Write(values.ReadAndCompact())), isPrivate: true);
            return true;
        }
        catch (Exception error) when (error is CryptographicException or IOException or UnauthorizedAccessException)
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
        using var cipher = new AesGcm(key ??= MakeKey(), TagSize);
        cipher.Encrypt(nonce, plain, sealedText.AsSpan(NonceSize + TagSize), sealedText.AsSpan(NonceSize, TagSize));
        return sealedText;
    }

    string Decrypt(ReadOnlySpan<byte> sealedText)
    {
        if (sealedText.Length < NonceSize + TagSize) throw new CryptographicException("The file is too short.");
        var plain = new byte[sealedText.Length - NonceSize - TagSize];
        using var cipher = new AesGcm(key ?? throw new CryptographicException("The key is missing."), TagSize);
        cipher.Decrypt(sealedText[..NonceSize], sealedText[(NonceSize + TagSize)..], sealedText.Slice(NonceSize, TagSize), plain);
        return Encoding.UTF8.GetString(plain);
    }

    byte[] MakeKey()
    {
        var made = RandomNumberGenerator.GetBytes(KeySize);
        AtomicFile.Write(KeyPath, OperatingSystem.IsWindows() ? ProtectedData.Protect(made, null, DataProtectionScope.CurrentUser) : made, isPrivate: true);
        key = made; // not earlier, because secrets are lost if the file with their key couldn't be written
        MoveKey();
        return made;
    }

    byte[] ReadKey()
    {
        var stored = File.ReadAllBytes(KeyPath);
        return OperatingSystem.IsWindows() ? ProtectedData.Unprotect(stored, null, DataProtectionScope.CurrentUser) : stored;
    }

    /// <summary>
    /// Moves the key from its file into the keyring. The file is deleted only after the keyring has returned the same key.
    /// </summary>
    void MoveKey()
    {
        if (keyring == null || !File.Exists(KeyPath) || key is not { } moved) return;
        log.Watch(Task.Run(() =>
        {
            keyring.Store(path, moved);
            if (keyring.Read(path) is { } stored && stored.AsSpan().SequenceEqual(moved)) File.Delete(KeyPath);
        }));
    }
}
