using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>The slots of the skills that can be heard.</summary>
public enum RoleAudioType { Skill_01, Skill_02, Skill_03 }

/// <summary>The sounds of a role's skills, by their slots.</summary>
public class RoleAudio(RoleView view) : WorldObjectAudio
{
    public Role? role = view.owner;
    public RoleView? view = view;
    public RoleModel? model = view.model;

    /// <summary>
    /// The role is in the picture. Nothing is heard while a battle is caught up with or jumps ahead: the sounds of minutes
    /// would start at once.
    /// </summary>
    public bool IsHeard
    {
        get
        {
            if (GameMain.s_gameLogic.JumpsAhead || view is not { IsActive: true, GoHolder: { ActiveInTree: true } holder }) return false;
            // What decides the battle is heard after the last picture, when no camera draws any more.
            if ((Camera.Main ?? GameMain.s_cameraMain) is not { } camera) return false;
            Vector3 seen = camera.WorldToScreen(holder.Transform.Position);
            Vector2 screen = Device.ScreenSize;
            return seen.Z > 0 && seen.X >= 0 && seen.Y >= 0 && seen.X <= screen.X && seen.Y <= screen.Y;
        }
    }

    public override void Init()
    {
        List<int>? skills = model?.meta.skill;
        for (int i = 0; i < skills?.Count; i++)
        {
            if (GameMain.s_gameConfig.skillMetas.Get(skills[i])?.audio is not { audio_name: { } name } sound) continue;
            AudioItem item = new();
            item.LoadRes(name);
            item.Init(false, sound.loop);
            mapAudio[i] = item;
        }
    }

    /// <summary>The skill of this slot begins.</summary>
    public void BeginSkill(int slot)
    {
        if (slot <= (int)RoleAudioType.Skill_03 && mapAudio.ContainsKey(slot) && IsHeard) Play(slot);
    }

    /// <summary>The skill of this slot is over. A sound that repeats itself would never end.</summary>
    public void EndSkill(int slot)
    {
        if (mapAudio.GetValueOrDefault(slot)?.audio is { Loop: true }) Stop(slot);
    }

    public override void Play(int type) => mapAudio.GetValueOrDefault(type)?.Play();
    public override void Pause(int type) => mapAudio.GetValueOrDefault(type)?.Pause();
    public override void Stop(int type) => mapAudio.GetValueOrDefault(type)?.Stop();

    public override void Destroy()
    {
        base.Destroy();
        role = null;
        view = null;
        model = null;
    }
}
