namespace Whale.Runners.TortoiseHare;

/// <summary>The hare runs behind the tortoise, and comes closer each time the tortoise hits an obstacle.</summary>
public sealed class TrRabbit : Component
{
    const float catchupDistance = 2, moveDuration = 0.5f;

    public TrGameManager game;
    public Picture picture;

    bool isCatchingUp;
    Node? speech;

    public void ResetRabbit()
    {
        Node.StopTweens();
        isCatchingUp = false;
        if (speech) speech.Destroy();
        Node.Position2D = new(-4, TrScreenAdapter.AdaptedLanePositions[1]);
        picture.StopTweens();
        picture.Node.LocalPosition2D = default;
        picture.MoveBy(new(0, 0.35f), 0.16f).PingPong().Repeat();
    }

    public void StartCatchup()
    {
        if (isCatchingUp) return;
        isCatchingUp = true;
        Node.MoveBy(new(catchupDistance, 0), moveDuration).Then(Arrive);
        Speak("我要追上你了！");
    }

    /// <summary>Makes the hare jump onto the tortoise at the end of a race.</summary>
    public void LeapOnto(Node tortoise)
    {
        Node.StopTweens();
        Node.MoveToLocal(tortoise.Position2D + new Vector2(-0.2f, 0.85f), 0.4f).Ease(Ease.OutBack);
        Speak("追上啦！");
    }

    /// <summary>Shows the text in a speech bubble above the hare.</summary>
    void Speak(string text)
    {
        if (speech) speech.Destroy();
        speech = Node.AddChild("Speech").At(0, 1.3f);
        speech.UniformScale = 0.01f;
        speech.AddElement(Badge(text, Theme.White));
        speech.DestroyAfter(2);
    }

    void Arrive()
    {
        isCatchingUp = false;
        if (Node.Position.X >= game.currentTurtle.Node.Position.X - 0.01f) game.GameOver();
    }
}
