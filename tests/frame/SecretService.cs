using Tmds.DBus.Protocol;

namespace Whale.Tests.Frame;

/// <summary>A desktop keyring that holds a single secret.</summary>
sealed class SecretService : IPathMethodHandler
{
    const string Item = "/org/freedesktop/secrets/collection/login/1";

    public byte[]? Secret { get; private set; }

    /// <summary>Whether the player has to type a password before the app can use the keyring.</summary>
    public bool IsLocked { get; set; }

    public string Path => "/org/freedesktop/secrets";
    public bool HandlesChildPaths => true;

    public ValueTask HandleMethodAsync(MethodContext context)
    {
        var reader = context.Request.GetBodyReader();
        switch (context.Request.MemberAsString)
        {
            case "OpenSession":
                Reply("vo", (ref MessageWriter answer) =>
                {
                    answer.WriteVariantString("");
                    answer.WriteObjectPath("/org/freedesktop/secrets/session/1");
                });
                break;
            case "SearchItems":
                ObjectPath[] found = Secret == null ? [] : [Item];
                Reply("aoao", (ref MessageWriter answer) =>
                {
                    answer.WriteArray(IsLocked ? [] : found);
                    answer.WriteArray(IsLocked ? found : []);
                });
                break;
            case "CreateItem":
                reader.ReadDictionaryOfStringToVariantValue();
                if (!IsLocked) Secret = ReadSecret(ref reader);
                Reply("oo", (ref MessageWriter answer) =>
                {
                    answer.WriteObjectPath(IsLocked ? "/" : Item);
                    answer.WriteObjectPath(IsLocked ? "/org/freedesktop/secrets/prompt/1" : "/");
                });
                break;
            case "GetSecret":
                Reply("(oayays)", (ref MessageWriter answer) =>
                {
                    answer.WriteStructureStart();
                    answer.WriteObjectPath("/org/freedesktop/secrets/session/1");
                    answer.WriteArray(Array.Empty<byte>());
                    answer.WriteArray(Secret!);
                    answer.WriteString("application/octet-stream");
                });
                break;
        }
        return default;

        void Reply(string signature, Answer write)
        {
            var answer = context.CreateReplyWriter(signature);
            write(ref answer);
            context.Reply(answer.CreateMessage());
            answer.Dispose();
        }
    }

    delegate void Answer(ref MessageWriter answer);

    static byte[] ReadSecret(ref Reader reader)
    {
        reader.AlignStruct();
        reader.ReadObjectPath();
        reader.ReadArrayOfByte();
        return reader.ReadArrayOfByte();
    }
}
