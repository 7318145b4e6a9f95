using System.Collections;
using System.Numerics;
using Engine.Animation;
using Game.Audio;
using Game.Physics;

namespace Game.Matches;

/// <summary>Lets a ball come onto the table, for the first time or again.</summary>
public sealed class BallSpawner : Behaviour
{
    private const float FadeInTime = 0.2f;

    [Field] private bool spawnBall;
    [Field] private int spawnAt;
    /// <summary>The side of the square around its place in which it may appear.</summary>
    [Field] private float spawnRadius;
    [Field] private BallState awaitingToSpawn;
    [Field] private AudioEvent spawnAudioEvent;

    private Ball ball;
    private Animator animator;

    /// <summary>Whether the ball is held back at the start of the match.</summary>
    public bool SpawnBall => spawnBall;
    /// <summary>When it comes: at so many balls left, targets potted, or at this turn. The level's rule decides.</summary>
    public int SpawnAt => spawnAt;
    public float SpawnRadius => spawnRadius;
    public bool HasSpawned { get; set; }

    protected override void Initialize()
    {
        ball = GetComponent<Ball>();
        animator = GetComponent<Animator>();
    }

    /// <summary>Takes the ball off the table until its time has come.</summary>
    public void HoldBack()
    {
        ball.SetState(awaitingToSpawn);
        HasSpawned = false;
    }

    /// <summary>Brings the ball to a free spot near its place, once.</summary>
    public void Spawn(Table table)
    {
        if (HasSpawned) return;
        float x = RandomNumbers.Range(-0.5f, 0.5f), y = RandomNumbers.Range(-0.5f, 0.5f);
        table.RespotBall(ball, ball.Position + new Vector2(x, y) * spawnRadius, RespotRule.FindBestFit);
        HasSpawned = true;
        spawnAudioEvent.Trigger(1);
        Appear();
    }

    /// <summary>Shows that the ball has just come.</summary>
    public void Appear() => StartRoutine(PlaySpawnAnimation());

    public IEnumerator PlaySpawnAnimation()
    {
        ball.Fade(fadeOut: false, FadeInTime);
        if (animator != null) animator.Play("Spawn");
        yield return new WaitSeconds(FadeInTime);
    }
}
