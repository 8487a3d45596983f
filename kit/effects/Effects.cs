namespace Whale.Kit;

/// <summary>
/// Short effects that respond to the player. They lie over everything, vanish by themselves, and continue while the game is paused.
/// </summary>
public static class Effects
{
    const string Saying = "Saying";

    /// <summary>Points by which a text of <see cref="Say"/> rises.</summary>
    const float Rise = 160;

    /// <summary>Points between a text of <see cref="Say"/> and the edge of the screen.</summary>
    const float Margin = 50;

    /// <summary>
    /// Lets a short text such as "+10" rise from an element. It stays for as long as it takes to read, or until a panel opens. The returned
    /// node exists as long as the text.
    /// </summary>
    public static Node Say(this Entity entity, string text, Color? color = null)
    {
        var node = Over(entity, out var eye).Named(Saying);
        var label = node.Put(Banner(text, color));
        (label.FontSize, label.Eye) = (84, eye);
        var room = Screen.Size / 2 - label.Size / 2 - new Vector2(Margin);
        node.LocalPosition2D = Vector2.Clamp(node.LocalPosition2D, -room, room - new Vector2(0, Rise));
        node.Zoom = 0.3f;
        node.ScaleTo(1, 0.25f).Ease(Ease.OutBack).InRealTime();
        node.MoveBy(new(0, Rise), 1).InRealTime();
        node.FadeTo(0, 0.35f).Delay(SecondsToRead(text)).InRealTime().Then(node.Destroy);
        return node;
    }

    /// <summary>Returns how long a text takes to read. Numbers and signs are read at a glance.</summary>
    internal static float SecondsToRead(string text) => MathF.Max(0.65f, 0.3f * text.Count(char.IsLetter));

    internal static void Hush(World world)
    {
        foreach (var effect in Widgets.Sky(world).Children)
            if (effect.Name == Saying) effect.Destroy();
    }

    /// <summary>Scatters stars or other particles from an element.</summary>
    public static void Burst(this Entity entity, Color? color = null, BurstLook? look = null)
    {
        var node = Over(entity, out var eye);
        node.Add(new Burst { Look = look ?? BurstLook.Stars, Color = color, Size = new(460), Eye = eye, IsShortLived = true, IsInRealTime = true });
    }

    /// <summary>Confirms a right choice: the element grows for a moment, with stars and a tick.</summary>
    /// <param name="sound">Replaces the usual sound, for example by the next step of a <see cref="Sounds.Combo"/>.</param>
    public static void Accept(this Entity entity, SoundClip? sound = null)
    {
        entity.Pop();
        entity.Burst();
        Judge(entity.ToNode(), isYes: true, sound ?? Sounds.Right);
    }

    /// <summary>Rejects a wrong choice: the element shakes under a cross. Nothing about it looks like a reward.</summary>
    public static void Refuse(this Entity entity, SoundClip? sound = null)
    {
        Judge(entity.ToNode(), isYes: false, sound ?? Sounds.Wrong);
    }

    /// <summary>Shows what the player has missed: the element grows once and stays large.</summary>
    public static void Reveal(this Entity entity, float size) => entity.ScaleTo(size, 0.3f).Ease(Ease.OutBack);

    /// <summary>Disables an element for a while, as <see cref="Game.CoolDown"/> does, in scenes without rounds.</summary>
    public static void CoolDown(this Entity entity, float seconds) => Cooldown.Begin(entity.ToNode().World, seconds, entity);

    /// <summary>Lets a hand show what to do now, as <see cref="Game.Guide"/> does, in scenes without rounds.</summary>
    public static void PointOut(this Entity next, bool? isTime = null, Vector2 drag = default, float after = 0)
    {
        var node = next.ToNode();
        var page = Widgets.Sky(node.World);
        var hand = page.GetInChildren<GuideHand>();
        if (!hand || hand.Target != node) hand = GuideHand.At(page, node);
        hand.Point(isTime, drag, after);
    }

    static void Judge(Node node, bool isYes, SoundClip sound)
    {
        Widgets.Sky(node.World).AddChild("Verdict").Add(new Verdict { Target = node, IsYes = isYes });
        node.World.Sound.Play(sound);
    }

    /// <summary>
    /// Returns which eyes see an element, so that its effects stay hidden from the other eye. An element that draws nothing is seen like
    /// its parent.
    /// </summary>
    internal static Eye EyeOf(Node node)
    {
        var eyes = node.GetAll<Drawable>().Select(seen => seen.Eye).Distinct().ToArray();
        if (eyes.Length == 0 && node.Parent) return EyeOf(node.Parent);
        return eyes is [var eye] ? eye : Eye.Both;
    }

    /// <summary>Creates a node over an element of the world or of the UI, and returns which eyes may see it.</summary>
    static Node Over(Entity entity, out Eye eye)
    {
        var node = entity.ToNode();
        eye = EyeOf(node);
        var effect = Widgets.Sky(node.World).AddChild("Effect");
        effect.LocalPosition2D = Canvas.PositionOf(node);
        return effect;
    }
}
