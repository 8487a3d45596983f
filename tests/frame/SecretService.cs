using Tmds.DBus.Protocol;

namespace Whale.Tests.Frame;

/// <summary>A desktop keyring that holds a single secret.</summary>
sealed class SecretService : IPathMethodHandler
{
    const string Session = "/org/freedesktop/secrets/session/1";
    const string Item = "/org/freedesktop/secrets/collection/login/1";
    const string Prompt = "/org/freedesktop/secrets/prompt/1";

    /// <summary>Stands for "no object" in a response.</summary>
    const string NoObject = "/";

    /// <summary>Null until the app has stored a secret.</summary>
    public byte[]? Secret { get; private set; }

    /// <summary>Whether the desktop has to ask for a password before the app can use the keyring.</summary>
    public bool IsLocked { get; set; }

    public string Path => "/org/freedesktop/secrets";
    public bool HandlesChildPaths => true;

    /// <summary>
    /// Answers the methods that the app calls. The signature of each reply lists the types of its values: "v" is any value, "o" an object's
    /// path, "ay" an array of bytes, and "s" a text.
    /// </summary>
    public ValueTask HandleMethodAsync(MethodContext context)
    {
        var reader = context.Request.GetBodyReader();
        switch (context.Request.MemberAsString)
        {
            case "OpenSession":
                Reply("vo", (ref MessageWriter answer) =>
                {
                    answer.WriteVariantString(""); // only needed for encryption
                    answer.WriteObjectPath(Session);
                });
                break;
            case "SearchItems":
                ObjectPath[] foundItems = Secret == null ? [] : [Item];
                Reply("aoao", (ref MessageWriter answer) =>
                {
                    // The unlocked items come first, then the locked ones.
                    answer.WriteArray(IsLocked ? [] : foundItems);
                    answer.WriteArray(IsLocked ? foundItems : []);
                });
                break;
            case "CreateItem":
                // The secret comes after the item's properties, which don't matter here.
                reader.ReadDictionaryOfStringToVariantValue();
                if (!IsLocked) Secret = ReadSecret(ref reader);
                Reply("oo", (ref MessageWriter answer) =>
                {
                    answer.WriteObjectPath(IsLocked ? NoObject : Item);
                    answer.WriteObjectPath(IsLocked ? Prompt : NoObject);
                });
                break;
            case "GetSecret":
                Reply("(oayays)", (ref MessageWriter answer) =>
                {
                    answer.WriteStructureStart();
                    answer.WriteObjectPath(Session);
                    answer.WriteArray(Array.Empty<byte>()); // parameters of an encryption, which isn't used
                    answer.WriteArray(Secret!);
                    answer.WriteString("application/octet-stream");
                });
                break;
        }
        return default;

        void Reply(string signature, WriteAnswer write)
        {
            var answer = context.CreateReplyWriter(signature);
            write(ref answer);
            context.Reply(answer.CreateMessage());
            answer.Dispose();
        }
    }

    /// <summary>Writes the values of a reply.</summary>
    delegate void WriteAnswer(ref MessageWriter answer);

    /// <summary>Reads a secret. Its structure is the same as in the reply to "GetSecret".</summary>
    static byte[] ReadSecret(ref Reader reader)
    {
        reader.AlignStruct();
        reader.ReadObjectPath(); // session
        reader.ReadArrayOfByte(); // parameters
        return reader.ReadArrayOfByte();
    }
}
