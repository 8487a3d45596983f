namespace Whale.TapGames.FrogTongue;

/// <summary>The frog's tongue, which fetches the first insect or bomb in its path.</summary>
public sealed class zhcTongue : Component
{
    float extendSpeed, maxLength, currentLength;
    Vector2 tongueRoot, extendDirection;
    bool isExtending = true;
    zhcFrog frog = null!;
    zhcInsect? caughtInsect;

    public void Initialize(zhcFrog frog, float speed, float length, Vector2 root, Vector2 direction)
    {
        (this.frog, extendSpeed, maxLength, tongueRoot, extendDirection) = (frog, speed, length, root, direction);
        Stretch();
    }

    protected override void OnUpdate()
    {
        currentLength = MathF.Max(0, currentLength + extendSpeed * Time.Delta * (isExtending ? 1 : -1));
        Stretch();
        if (caughtInsect) caughtInsect.Node.Position2D = tongueRoot + extendDirection * currentLength;
        if (isExtending) isExtending = currentLength < maxLength;
        else if (currentLength == 0) ComeHome();
    }

    void Stretch()
    {
        Node.LocalScale = Node.LocalScale with { Y = currentLength };
        Node.Position2D = tongueRoot + extendDirection * currentLength / 2;
    }

    void ComeHome()
    {
        if (caughtInsect) frog.Caught.Raise(caughtInsect);
        else frog.MarkWrong();
        Node.Destroy();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!isExtending || contact.OtherNode.Get<zhcInsect>() is not { } insect) return;
        (caughtInsect, isExtending) = (insect, false);
    }
}
