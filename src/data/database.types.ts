// Generated from the migrations by `npm run generate-types`.

export type Json = string | number | boolean | null | { [key: string]: Json | undefined } | Json[];

export type Database = {
  public: {
    Tables: {
      badges: {
        Row: {
          description: string;
          how_to_earn: string;
          id: number;
          image_url: string | null;
          published: boolean;
          slug: string;
          sort_order: number;
          tier: number | null;
          title: string;
          visibility: string;
        };
        ComputedFields: never;
        Insert: {
          description?: string;
          how_to_earn?: string;
          id?: number;
          image_url?: string | null;
          published?: boolean;
          slug: string;
          sort_order?: number;
          tier?: number | null;
          title: string;
          visibility?: string;
        };
        Update: {
          description?: string;
          how_to_earn?: string;
          id?: number;
          image_url?: string | null;
          published?: boolean;
          slug?: string;
          sort_order?: number;
          tier?: number | null;
          title?: string;
          visibility?: string;
        };
        Relationships: [];
      };
      chat_messages: {
        Row: {
          author: string;
          cid: string | null;
          created_at: string;
          deleted_at: string | null;
          id: number;
          is_staff: boolean;
          name: string;
          text: string;
          training_id: number;
          user_id: string | null;
          was: number | null;
        };
        ComputedFields: never;
        Insert: {
          author: string;
          cid?: string | null;
          created_at?: string;
          deleted_at?: string | null;
          id?: number;
          is_staff?: boolean;
          name: string;
          text: string;
          training_id: number;
          user_id?: string | null;
          was?: number | null;
        };
        Update: {
          author?: string;
          cid?: string | null;
          created_at?: string;
          deleted_at?: string | null;
          id?: number;
          is_staff?: boolean;
          name?: string;
          text?: string;
          training_id?: number;
          user_id?: string | null;
          was?: number | null;
        };
        Relationships: [
          {
            foreignKeyName: 'chat_messages_training_id_fkey';
            columns: ['training_id'];
            isOneToOne: false;
            referencedRelation: 'trainings';
            referencedColumns: ['id'];
          },
        ];
      };
      chat_reports: {
        Row: {
          author: string | null;
          created_at: string;
          id: number;
          message_id: number | null;
          training_id: number;
          user_id: string | null;
        };
        ComputedFields: never;
        Insert: {
          author?: string | null;
          created_at?: string;
          id?: number;
          message_id?: number | null;
          training_id: number;
          user_id?: string | null;
        };
        Update: {
          author?: string | null;
          created_at?: string;
          id?: number;
          message_id?: number | null;
          training_id?: number;
          user_id?: string | null;
        };
        Relationships: [
          {
            foreignKeyName: 'chat_reports_training_id_fkey';
            columns: ['training_id'];
            isOneToOne: false;
            referencedRelation: 'trainings';
            referencedColumns: ['id'];
          },
        ];
      };
      chat_rooms: {
        Row: {
          is_closed: boolean;
          settings: NonNullable<Json>;
          training_id: number;
        };
        ComputedFields: never;
        Insert: {
          is_closed?: boolean;
          settings?: NonNullable<Json>;
          training_id: number;
        };
        Update: {
          is_closed?: boolean;
          settings?: NonNullable<Json>;
          training_id?: number;
        };
        Relationships: [
          {
            foreignKeyName: 'chat_rooms_training_id_fkey';
            columns: ['training_id'];
            isOneToOne: true;
            referencedRelation: 'trainings';
            referencedColumns: ['id'];
          },
        ];
      };
      demo_accounts: {
        Row: {
          email: string;
        };
        ComputedFields: never;
        Insert: {
          email: string;
        };
        Update: {
          email?: string;
        };
        Relationships: [];
      };
      exercises: {
        Row: {
          description: string;
          duration_seconds: number;
          exercise_list: string[];
          id: number;
          kind: string;
          name: string;
          order_index: number;
          playlist_id: number | null;
          rest_seconds: number;
          training_id: number;
          video_id: string | null;
        };
        ComputedFields: never;
        Insert: {
          description?: string;
          duration_seconds?: number;
          exercise_list?: string[];
          id?: number;
          kind?: string;
          name: string;
          order_index: number;
          playlist_id?: number | null;
          rest_seconds?: number;
          training_id: number;
          video_id?: string | null;
        };
        Update: {
          description?: string;
          duration_seconds?: number;
          exercise_list?: string[];
          id?: number;
          kind?: string;
          name?: string;
          order_index?: number;
          playlist_id?: number | null;
          rest_seconds?: number;
          training_id?: number;
          video_id?: string | null;
        };
        Relationships: [
          {
            foreignKeyName: 'exercises_playlist_id_fkey';
            columns: ['playlist_id'];
            isOneToOne: false;
            referencedRelation: 'playlists';
            referencedColumns: ['id'];
          },
          {
            foreignKeyName: 'exercises_training_id_fkey';
            columns: ['training_id'];
            isOneToOne: false;
            referencedRelation: 'trainings';
            referencedColumns: ['id'];
          },
        ];
      };
      marketing_consent_history: {
        Row: {
          changed_at: string;
          email: string;
          granted: boolean | null;
          id: number;
          recorded_at: string;
          text: string | null;
        };
        ComputedFields: never;
        Insert: {
          changed_at: string;
          email: string;
          granted?: boolean | null;
          id?: number;
          recorded_at?: string;
          text?: string | null;
        };
        Update: {
          changed_at?: string;
          email?: string;
          granted?: boolean | null;
          id?: number;
          recorded_at?: string;
          text?: string | null;
        };
        Relationships: [];
      };
      marketing_consents: {
        Row: {
          changed_at: string;
          email: string;
          first_name: string | null;
          granted: boolean | null;
          text: string | null;
        };
        ComputedFields: never;
        Insert: {
          changed_at?: string;
          email: string;
          first_name?: string | null;
          granted?: boolean | null;
          text?: string | null;
        };
        Update: {
          changed_at?: string;
          email?: string;
          first_name?: string | null;
          granted?: boolean | null;
          text?: string | null;
        };
        Relationships: [];
      };
      partner_benefits: {
        Row: {
          badge_id: number | null;
          description: string | null;
          discount_code: string | null;
          id: number;
          image_url: string | null;
          partner_name: string;
          published: boolean;
          sort_order: number;
          title: string;
          url: string | null;
        };
        ComputedFields: never;
        Insert: {
          badge_id?: number | null;
          description?: string | null;
          discount_code?: string | null;
          id?: number;
          image_url?: string | null;
          partner_name: string;
          published?: boolean;
          sort_order?: number;
          title: string;
          url?: string | null;
        };
        Update: {
          badge_id?: number | null;
          description?: string | null;
          discount_code?: string | null;
          id?: number;
          image_url?: string | null;
          partner_name?: string;
          published?: boolean;
          sort_order?: number;
          title?: string;
          url?: string | null;
        };
        Relationships: [
          {
            foreignKeyName: 'partner_benefits_badge_id_fkey';
            columns: ['badge_id'];
            isOneToOne: false;
            referencedRelation: 'badges';
            referencedColumns: ['id'];
          },
        ];
      };
      playlists: {
        Row: {
          id: number;
          name: string;
        };
        ComputedFields: never;
        Insert: {
          id?: number;
          name: string;
        };
        Update: {
          id?: number;
          name?: string;
        };
        Relationships: [];
      };
      profiles: {
        Row: {
          avatar_url: string | null;
          birth_date: string | null;
          birth_year: number | null;
          created_at: string;
          first_name: string | null;
          gender: string | null;
          has_completed_onboarding: boolean;
          height_cm: number | null;
          id: string;
          last_name: string | null;
          weight_kg: number | null;
        };
        ComputedFields: never;
        Insert: {
          avatar_url?: string | null;
          birth_date?: string | null;
          birth_year?: number | null;
          created_at?: string;
          first_name?: string | null;
          gender?: string | null;
          has_completed_onboarding?: boolean;
          height_cm?: number | null;
          id: string;
          last_name?: string | null;
          weight_kg?: number | null;
        };
        Update: {
          avatar_url?: string | null;
          birth_date?: string | null;
          birth_year?: number | null;
          created_at?: string;
          first_name?: string | null;
          gender?: string | null;
          has_completed_onboarding?: boolean;
          height_cm?: number | null;
          id?: string;
          last_name?: string | null;
          weight_kg?: number | null;
        };
        Relationships: [];
      };
      program_categories: {
        Row: {
          id: number;
          name: string;
          sort_order: number;
        };
        ComputedFields: never;
        Insert: {
          id?: number;
          name: string;
          sort_order?: number;
        };
        Update: {
          id?: number;
          name?: string;
          sort_order?: number;
        };
        Relationships: [];
      };
      program_runs: {
        Row: {
          activated_at: string;
          completed_at: string | null;
          deactivated_at: string | null;
          finish_award_id: number | null;
          id: number;
          program_id: number;
          start_award_id: number | null;
          user_id: string;
        };
        ComputedFields: never;
        Insert: {
          activated_at?: string;
          completed_at?: string | null;
          deactivated_at?: string | null;
          finish_award_id?: number | null;
          id?: number;
          program_id: number;
          start_award_id?: number | null;
          user_id: string;
        };
        Update: {
          activated_at?: string;
          completed_at?: string | null;
          deactivated_at?: string | null;
          finish_award_id?: number | null;
          id?: number;
          program_id?: number;
          start_award_id?: number | null;
          user_id?: string;
        };
        Relationships: [
          {
            foreignKeyName: 'program_runs_finish_award_id_fkey';
            columns: ['finish_award_id'];
            isOneToOne: false;
            referencedRelation: 'user_awards';
            referencedColumns: ['id'];
          },
          {
            foreignKeyName: 'program_runs_finish_award_id_fkey';
            columns: ['finish_award_id'];
            isOneToOne: false;
            referencedRelation: 'user_rewards';
            referencedColumns: ['id'];
          },
          {
            foreignKeyName: 'program_runs_start_award_id_fkey';
            columns: ['start_award_id'];
            isOneToOne: false;
            referencedRelation: 'user_awards';
            referencedColumns: ['id'];
          },
          {
            foreignKeyName: 'program_runs_start_award_id_fkey';
            columns: ['start_award_id'];
            isOneToOne: false;
            referencedRelation: 'user_rewards';
            referencedColumns: ['id'];
          },
        ];
      };
      programs: {
        Row: {
          auto_enroll: boolean;
          banner_url: string | null;
          category_id: number;
          challenge_ends_at: string | null;
          completion_video_url: string | null;
          description: string;
          difficulty: string;
          duration_weeks: number | null;
          equipment: string[];
          finish_reward_id: number | null;
          id: number;
          image_url: string | null;
          is_free: boolean;
          is_pinned: boolean;
          kind: string;
          published_at: string | null;
          start_reward_id: number | null;
          title: string;
          trainer_id: number;
          workout_duration: string | null;
          workouts_per_week: string | null;
        };
        ComputedFields: never;
        Insert: {
          auto_enroll?: boolean;
          banner_url?: string | null;
          category_id: number;
          challenge_ends_at?: string | null;
          completion_video_url?: string | null;
          description?: string;
          difficulty?: string;
          duration_weeks?: number | null;
          equipment?: string[];
          finish_reward_id?: number | null;
          id?: number;
          image_url?: string | null;
          is_free?: boolean;
          is_pinned?: boolean;
          kind?: string;
          published_at?: string | null;
          start_reward_id?: number | null;
          title: string;
          trainer_id: number;
          workout_duration?: string | null;
          workouts_per_week?: string | null;
        };
        Update: {
          auto_enroll?: boolean;
          banner_url?: string | null;
          category_id?: number;
          challenge_ends_at?: string | null;
          completion_video_url?: string | null;
          description?: string;
          difficulty?: string;
          duration_weeks?: number | null;
          equipment?: string[];
          finish_reward_id?: number | null;
          id?: number;
          image_url?: string | null;
          is_free?: boolean;
          is_pinned?: boolean;
          kind?: string;
          published_at?: string | null;
          start_reward_id?: number | null;
          title?: string;
          trainer_id?: number;
          workout_duration?: string | null;
          workouts_per_week?: string | null;
        };
        Relationships: [
          {
            foreignKeyName: 'programs_category_id_fkey';
            columns: ['category_id'];
            isOneToOne: false;
            referencedRelation: 'program_categories';
            referencedColumns: ['id'];
          },
          {
            foreignKeyName: 'programs_finish_reward_id_fkey';
            columns: ['finish_reward_id'];
            isOneToOne: false;
            referencedRelation: 'rewards';
            referencedColumns: ['id'];
          },
          {
            foreignKeyName: 'programs_start_reward_id_fkey';
            columns: ['start_reward_id'];
            isOneToOne: false;
            referencedRelation: 'rewards';
            referencedColumns: ['id'];
          },
          {
            foreignKeyName: 'programs_trainer_id_fkey';
            columns: ['trainer_id'];
            isOneToOne: false;
            referencedRelation: 'trainers';
            referencedColumns: ['id'];
          },
        ];
      };
      rewards: {
        Row: {
          category: string;
          content: string | null;
          description: string;
          id: number;
          image_url: string;
          is_available: boolean;
          title: string;
          url: string | null;
          visibility: string;
        };
        ComputedFields: never;
        Insert: {
          category?: string;
          content?: string | null;
          description?: string;
          id?: number;
          image_url?: string;
          is_available?: boolean;
          title: string;
          url?: string | null;
          visibility?: string;
        };
        Update: {
          category?: string;
          content?: string | null;
          description?: string;
          id?: number;
          image_url?: string;
          is_available?: boolean;
          title?: string;
          url?: string | null;
          visibility?: string;
        };
        Relationships: [];
      };
      settings: {
        Row: {
          environment: string;
          only_row: boolean;
        };
        ComputedFields: never;
        Insert: {
          environment?: string;
          only_row?: boolean;
        };
        Update: {
          environment?: string;
          only_row?: boolean;
        };
        Relationships: [];
      };
      staff_roles: {
        Row: {
          role: string;
          user_id: string;
        };
        ComputedFields: never;
        Insert: {
          role: string;
          user_id: string;
        };
        Update: {
          role?: string;
          user_id?: string;
        };
        Relationships: [];
      };
      tracks: {
        Row: {
          artist: string | null;
          duration_seconds: number | null;
          file: string;
          id: number;
          order_index: number;
          playlist_id: number;
          title: string;
        };
        ComputedFields: never;
        Insert: {
          artist?: string | null;
          duration_seconds?: number | null;
          file: string;
          id?: number;
          order_index?: number;
          playlist_id: number;
          title: string;
        };
        Update: {
          artist?: string | null;
          duration_seconds?: number | null;
          file?: string;
          id?: number;
          order_index?: number;
          playlist_id?: number;
          title?: string;
        };
        Relationships: [
          {
            foreignKeyName: 'tracks_playlist_id_fkey';
            columns: ['playlist_id'];
            isOneToOne: false;
            referencedRelation: 'playlists';
            referencedColumns: ['id'];
          },
        ];
      };
      trainers: {
        Row: {
          bio: string | null;
          full_name: string | null;
          id: number;
          name: string;
          photo_url: string | null;
          slug: string;
        };
        ComputedFields: never;
        Insert: {
          bio?: string | null;
          full_name?: string | null;
          id?: number;
          name: string;
          photo_url?: string | null;
          slug: string;
        };
        Update: {
          bio?: string | null;
          full_name?: string | null;
          id?: number;
          name?: string;
          photo_url?: string | null;
          slug?: string;
        };
        Relationships: [];
      };
      training_completions: {
        Row: {
          completed_at: string;
          run_id: number;
          training_id: number;
        };
        ComputedFields: never;
        Insert: {
          completed_at?: string;
          run_id: number;
          training_id: number;
        };
        Update: {
          completed_at?: string;
          run_id?: number;
          training_id?: number;
        };
        Relationships: [
          {
            foreignKeyName: 'training_completions_run_id_fkey';
            columns: ['run_id'];
            isOneToOne: false;
            referencedRelation: 'program_runs';
            referencedColumns: ['id'];
          },
          {
            foreignKeyName: 'training_completions_run_id_fkey';
            columns: ['run_id'];
            isOneToOne: false;
            referencedRelation: 'v_active_programs';
            referencedColumns: ['id'];
          },
        ];
      };
      trainings: {
        Row: {
          day_type: string;
          description: string;
          duration_minutes: number;
          id: number;
          image_url: string | null;
          live_duration_minutes: number | null;
          live_end_html: string | null;
          live_ended_at: string | null;
          live_html: string | null;
          live_youtube_url: string | null;
          music_enabled: boolean;
          order_index: number;
          program_id: number;
          rest_days_after: number;
          starts_at: string | null;
          title: string;
          trainer_id: number | null;
          trainer_note_after: string | null;
          updated_at: string;
        };
        ComputedFields: never;
        Insert: {
          day_type?: string;
          description?: string;
          duration_minutes?: number;
          id?: number;
          image_url?: string | null;
          live_duration_minutes?: number | null;
          live_end_html?: string | null;
          live_ended_at?: string | null;
          live_html?: string | null;
          live_youtube_url?: string | null;
          music_enabled?: boolean;
          order_index: number;
          program_id: number;
          rest_days_after?: number;
          starts_at?: string | null;
          title: string;
          trainer_id?: number | null;
          trainer_note_after?: string | null;
          updated_at?: string;
        };
        Update: {
          day_type?: string;
          description?: string;
          duration_minutes?: number;
          id?: number;
          image_url?: string | null;
          live_duration_minutes?: number | null;
          live_end_html?: string | null;
          live_ended_at?: string | null;
          live_html?: string | null;
          live_youtube_url?: string | null;
          music_enabled?: boolean;
          order_index?: number;
          program_id?: number;
          rest_days_after?: number;
          starts_at?: string | null;
          title?: string;
          trainer_id?: number | null;
          trainer_note_after?: string | null;
          updated_at?: string;
        };
        Relationships: [
          {
            foreignKeyName: 'trainings_program_id_fkey';
            columns: ['program_id'];
            isOneToOne: false;
            referencedRelation: 'programs';
            referencedColumns: ['id'];
          },
          {
            foreignKeyName: 'trainings_program_id_fkey';
            columns: ['program_id'];
            isOneToOne: false;
            referencedRelation: 'v_program_detail';
            referencedColumns: ['id'];
          },
          {
            foreignKeyName: 'trainings_trainer_id_fkey';
            columns: ['trainer_id'];
            isOneToOne: false;
            referencedRelation: 'trainers';
            referencedColumns: ['id'];
          },
        ];
      };
      user_awards: {
        Row: {
          awarded_at: string;
          id: number;
          kind: string;
          seen_at: string | null;
          target_id: number;
          user_id: string;
        };
        ComputedFields: never;
        Insert: {
          awarded_at?: string;
          id?: number;
          kind: string;
          seen_at?: string | null;
          target_id: number;
          user_id: string;
        };
        Update: {
          awarded_at?: string;
          id?: number;
          kind?: string;
          seen_at?: string | null;
          target_id?: number;
          user_id?: string;
        };
        Relationships: [];
      };
      user_consents: {
        Row: {
          accepted_at: string;
          document_version: string;
          id: number;
          kind: string;
          platform: string;
          text: string;
          user_id: string;
        };
        ComputedFields: never;
        Insert: {
          accepted_at?: string;
          document_version: string;
          id?: number;
          kind: string;
          platform: string;
          text: string;
          user_id: string;
        };
        Update: {
          accepted_at?: string;
          document_version?: string;
          id?: number;
          kind?: string;
          platform?: string;
          text?: string;
          user_id?: string;
        };
        Relationships: [];
      };
      user_experiments: {
        Row: {
          converted_at: string | null;
          created_at: string;
          experiment: string;
          os_result: string | null;
          os_version: string | null;
          outcome: string | null;
          platform: string | null;
          reask_count: number;
          reasked_at: string | null;
          seen_at: string | null;
          shown_at: string | null;
          shown_trigger: string | null;
          soft_ask_result: string | null;
          user_id: string;
          variant: string;
        };
        ComputedFields: never;
        Insert: {
          converted_at?: string | null;
          created_at?: string;
          experiment: string;
          os_result?: string | null;
          os_version?: string | null;
          outcome?: string | null;
          platform?: string | null;
          reask_count?: number;
          reasked_at?: string | null;
          seen_at?: string | null;
          shown_at?: string | null;
          shown_trigger?: string | null;
          soft_ask_result?: string | null;
          user_id: string;
          variant: string;
        };
        Update: {
          converted_at?: string | null;
          created_at?: string;
          experiment?: string;
          os_result?: string | null;
          os_version?: string | null;
          outcome?: string | null;
          platform?: string | null;
          reask_count?: number;
          reasked_at?: string | null;
          seen_at?: string | null;
          shown_at?: string | null;
          shown_trigger?: string | null;
          soft_ask_result?: string | null;
          user_id?: string;
          variant?: string;
        };
        Relationships: [];
      };
      user_preferences: {
        Row: {
          equipment: string[] | null;
          fitness_level: string | null;
          goals: string[] | null;
          preferred_workout_duration: number | null;
          user_id: string;
          work_type: string | null;
          workout_days_per_week: number | null;
        };
        ComputedFields: never;
        Insert: {
          equipment?: string[] | null;
          fitness_level?: string | null;
          goals?: string[] | null;
          preferred_workout_duration?: number | null;
          user_id: string;
          work_type?: string | null;
          workout_days_per_week?: number | null;
        };
        Update: {
          equipment?: string[] | null;
          fitness_level?: string | null;
          goals?: string[] | null;
          preferred_workout_duration?: number | null;
          user_id?: string;
          work_type?: string | null;
          workout_days_per_week?: number | null;
        };
        Relationships: [];
      };
    };
    Views: {
      user_rewards: {
        Row: {
          claimed_at: string;
          id: number;
          reward_id: number;
          user_id: string;
        };
        ComputedFields: never;
        Insert: {
          claimed_at?: string | null;
          id?: number | null;
          reward_id?: number | null;
          user_id?: string | null;
        };
        Update: {
          claimed_at?: string | null;
          id?: number | null;
          reward_id?: number | null;
          user_id?: string | null;
        };
        Relationships: [];
      };
      v_active_programs: {
        Row: {
          activated_at: string;
          completed_at: string | null;
          completed_trainings: Json | null;
          deactivated_at: string | null;
          id: number;
          program: Json | null;
          program_id: number;
        };
        ComputedFields: never;
        Insert: {
          activated_at?: string | null;
          completed_at?: string | null;
          completed_trainings?: never;
          deactivated_at?: string | null;
          id?: number | null;
          program?: never;
          program_id?: number | null;
        };
        Update: {
          activated_at?: string | null;
          completed_at?: string | null;
          completed_trainings?: never;
          deactivated_at?: string | null;
          id?: number | null;
          program?: never;
          program_id?: number | null;
        };
        Relationships: [];
      };
      v_program_detail: {
        Row: {
          auto_enroll: boolean;
          banner_url: string | null;
          category: Json | null;
          challenge_ends_at: string | null;
          completion_video_url: string | null;
          description: string;
          difficulty: string;
          duration_weeks: number | null;
          equipment: string[];
          id: number;
          image_url: string | null;
          is_free: boolean;
          is_pinned: boolean;
          kind: string;
          published_at: string | null;
          rewards: Json | null;
          title: string;
          trainer: Json | null;
          trainings: Json | null;
          workout_duration: string | null;
          workouts_count: number | null;
          workouts_per_week: string | null;
        };
        ComputedFields: never;
        Insert: {
          auto_enroll?: boolean | null;
          banner_url?: string | null;
          category?: never;
          challenge_ends_at?: string | null;
          completion_video_url?: string | null;
          description?: string | null;
          difficulty?: string | null;
          duration_weeks?: number | null;
          equipment?: string[] | null;
          id?: number | null;
          image_url?: string | null;
          is_free?: boolean | null;
          is_pinned?: boolean | null;
          kind?: string | null;
          published_at?: string | null;
          rewards?: never;
          title?: string | null;
          trainer?: never;
          trainings?: never;
          workout_duration?: string | null;
          workouts_count?: never;
          workouts_per_week?: string | null;
        };
        Update: {
          auto_enroll?: boolean | null;
          banner_url?: string | null;
          category?: never;
          challenge_ends_at?: string | null;
          completion_video_url?: string | null;
          description?: string | null;
          difficulty?: string | null;
          duration_weeks?: number | null;
          equipment?: string[] | null;
          id?: number | null;
          image_url?: string | null;
          is_free?: boolean | null;
          is_pinned?: boolean | null;
          kind?: string | null;
          published_at?: string | null;
          rewards?: never;
          title?: string | null;
          trainer?: never;
          trainings?: never;
          workout_duration?: string | null;
          workouts_count?: never;
          workouts_per_week?: string | null;
        };
        Relationships: [];
      };
    };
    Functions: {
      activate_program: { Args: { p_program_id: number }; Returns: Json };
      chat_guests: {
        Args: { p_guests: Json };
        Returns: {
          first_name: string;
          is_admin: boolean;
          last_name: string;
          place: number;
          program_ids: number[];
        }[];
      };
      chat_restore: {
        Args: { p_ids: number[] };
        Returns: {
          author: string;
          cid: string | null;
          created_at: string;
          deleted_at: string | null;
          id: number;
          is_staff: boolean;
          name: string;
          text: string;
          training_id: number;
          user_id: string | null;
          was: number | null;
        }[];
        SetofOptions: {
          from: '*';
          to: 'chat_messages';
          isOneToOne: false;
          isSetofReturn: true;
        };
      };
      chat_write: {
        Args: { p_messages: Json; p_training_id: number };
        Returns: {
          id: number;
          is_new: boolean;
          place: number;
        }[];
      };
      claim_app_session: { Args: { p_platform: string }; Returns: undefined };
      claimed_reward: {
        Args: { p_reward_id: number };
        Returns: {
          category: string;
          content: string | null;
          description: string;
          id: number;
          image_url: string;
          is_available: boolean;
          title: string;
          url: string | null;
          visibility: string;
        }[];
        SetofOptions: {
          from: '*';
          to: 'rewards';
          isOneToOne: false;
          isSetofReturn: true;
        };
      };
      deactivate_program: { Args: { p_active_program_id: number }; Returns: undefined };
      delete_own_account: { Args: Record<PropertyKey, never>; Returns: undefined };
      dev_award_catalog: {
        Args: Record<PropertyKey, never>;
        Returns: {
          awarded_at: string;
          id: number;
          image_url: string;
          kind: string;
          published: boolean;
          seen_at: string;
          slug: string;
          tier: number;
          title: string;
          visibility: string;
        }[];
      };
      dev_load_scenario: { Args: { p_scenario: Json }; Returns: undefined };
      dev_preview_achievements: { Args: { p_scenario: Json }; Returns: Json };
      dev_set_award: {
        Args: { p_awarded: boolean; p_id: number; p_kind: string; p_unseen: boolean };
        Returns: undefined;
      };
      end_live_day: { Args: { p_ended_at: string; p_training_id: number }; Returns: undefined };
      ensure_auto_enrollments: { Args: Record<PropertyKey, never>; Returns: number };
      evaluate_my_awards: { Args: Record<PropertyKey, never>; Returns: number };
      mark_awards_seen: { Args: { p_award_ids: number[] }; Returns: number };
      mark_training_complete: {
        Args: { p_active_program_id: number; p_minutes_ago?: number; p_training_id: number };
        Returns: Json;
      };
      my_achievements: {
        Args: Record<PropertyKey, never>;
        Returns: {
          awarded_at: string;
          description: string;
          how_to_earn: string;
          id: number;
          image_url: string;
          kind: string;
          sort_order: number;
          tier: number;
          title: string;
          visibility: string;
        }[];
      };
      my_staff_role: { Args: Record<PropertyKey, never>; Returns: string };
      my_unseen_awards: {
        Args: Record<PropertyKey, never>;
        Returns: {
          award_id: number;
          awarded_at: string;
          description: string;
          image_url: string;
          kind: string;
          target_id: number;
          title: string;
        }[];
      };
      partner_benefits_list: {
        Args: Record<PropertyKey, never>;
        Returns: {
          description: string;
          discount_code: string;
          id: number;
          image_url: string;
          partner_name: string;
          title: string;
          url: string;
        }[];
      };
      record_consent: {
        Args: { p_document_version: string; p_kind: string; p_platform: string; p_text: string };
        Returns: undefined;
      };
      reset_active_program: { Args: { p_active_program_id: number }; Returns: undefined };
      training_music: { Args: { p_training_id: number }; Returns: Json };
    };
    Enums: {
      [_ in never]: never;
    };
    CompositeTypes: {
      [_ in never]: never;
    };
  };
};

type DatabaseWithoutInternals = Omit<Database, '__InternalSupabase'>;

type DefaultSchema = DatabaseWithoutInternals[Extract<keyof Database, 'public'>];

export type Tables<
  DefaultSchemaTableNameOrOptions extends
    | keyof (DefaultSchema['Tables'] & DefaultSchema['Views'])
    | { schema: keyof DatabaseWithoutInternals },
  TableName extends DefaultSchemaTableNameOrOptions extends {
    schema: keyof DatabaseWithoutInternals;
  }
    ? keyof (DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions['schema']]['Tables'] &
        DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions['schema']]['Views'])
    : never = never,
> = DefaultSchemaTableNameOrOptions extends { schema: keyof DatabaseWithoutInternals }
  ? (DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions['schema']]['Tables'] &
      DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions['schema']]['Views'])[TableName] extends {
      Row: infer R;
    }
    ? R
    : never
  : DefaultSchemaTableNameOrOptions extends keyof (DefaultSchema['Tables'] & DefaultSchema['Views'])
    ? (DefaultSchema['Tables'] & DefaultSchema['Views'])[DefaultSchemaTableNameOrOptions] extends {
        Row: infer R;
      }
      ? R
      : never
    : never;

export type TablesInsert<
  DefaultSchemaTableNameOrOptions extends keyof DefaultSchema['Tables'] | { schema: keyof DatabaseWithoutInternals },
  TableName extends DefaultSchemaTableNameOrOptions extends {
    schema: keyof DatabaseWithoutInternals;
  }
    ? keyof DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions['schema']]['Tables']
    : never = never,
> = DefaultSchemaTableNameOrOptions extends { schema: keyof DatabaseWithoutInternals }
  ? DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions['schema']]['Tables'][TableName] extends {
      Insert: infer I;
    }
    ? I
    : never
  : DefaultSchemaTableNameOrOptions extends keyof DefaultSchema['Tables']
    ? DefaultSchema['Tables'][DefaultSchemaTableNameOrOptions] extends {
        Insert: infer I;
      }
      ? I
      : never
    : never;

export type TablesUpdate<
  DefaultSchemaTableNameOrOptions extends keyof DefaultSchema['Tables'] | { schema: keyof DatabaseWithoutInternals },
  TableName extends DefaultSchemaTableNameOrOptions extends {
    schema: keyof DatabaseWithoutInternals;
  }
    ? keyof DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions['schema']]['Tables']
    : never = never,
> = DefaultSchemaTableNameOrOptions extends { schema: keyof DatabaseWithoutInternals }
  ? DatabaseWithoutInternals[DefaultSchemaTableNameOrOptions['schema']]['Tables'][TableName] extends {
      Update: infer U;
    }
    ? U
    : never
  : DefaultSchemaTableNameOrOptions extends keyof DefaultSchema['Tables']
    ? DefaultSchema['Tables'][DefaultSchemaTableNameOrOptions] extends {
        Update: infer U;
      }
      ? U
      : never
    : never;

export type Enums<
  DefaultSchemaEnumNameOrOptions extends keyof DefaultSchema['Enums'] | { schema: keyof DatabaseWithoutInternals },
  EnumName extends DefaultSchemaEnumNameOrOptions extends {
    schema: keyof DatabaseWithoutInternals;
  }
    ? keyof DatabaseWithoutInternals[DefaultSchemaEnumNameOrOptions['schema']]['Enums']
    : never = never,
> = DefaultSchemaEnumNameOrOptions extends { schema: keyof DatabaseWithoutInternals }
  ? DatabaseWithoutInternals[DefaultSchemaEnumNameOrOptions['schema']]['Enums'][EnumName]
  : DefaultSchemaEnumNameOrOptions extends keyof DefaultSchema['Enums']
    ? DefaultSchema['Enums'][DefaultSchemaEnumNameOrOptions]
    : never;

export type CompositeTypes<
  PublicCompositeTypeNameOrOptions extends
    | keyof DefaultSchema['CompositeTypes']
    | { schema: keyof DatabaseWithoutInternals },
  CompositeTypeName extends PublicCompositeTypeNameOrOptions extends {
    schema: keyof DatabaseWithoutInternals;
  }
    ? keyof DatabaseWithoutInternals[PublicCompositeTypeNameOrOptions['schema']]['CompositeTypes']
    : never = never,
> = PublicCompositeTypeNameOrOptions extends { schema: keyof DatabaseWithoutInternals }
  ? DatabaseWithoutInternals[PublicCompositeTypeNameOrOptions['schema']]['CompositeTypes'][CompositeTypeName]
  : PublicCompositeTypeNameOrOptions extends keyof DefaultSchema['CompositeTypes']
    ? DefaultSchema['CompositeTypes'][PublicCompositeTypeNameOrOptions]
    : never;

export const Constants = {
  public: {
    Enums: {},
  },
} as const;
